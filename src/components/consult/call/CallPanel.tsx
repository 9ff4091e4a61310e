import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { labelOf } from '@/core/rules/words';
import { Waiting } from '@/ui/lists/Waiting';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { ConsultTimer } from '../workspace/ConsultTimer';
import type { CallState } from './callState';

const WAITS = { waiting: 'Waiting for the patient to join…', reconnecting: 'Reconnecting…' };

/** What stands where the patient's picture would be. */
export function CallPanel({ state, startedAt }: { state: CallState; startedAt?: number }) {
  const { phase, error, isAudioOnly, isRemoteAudioOnly, remoteName } = state;
  // Before all else: an audio call that has failed must not look like one that runs.
  if (phase === 'error') {
    return (
      <Panel glyph="📵" heading="Call unavailable">
        <Text muted center role="alert">
          {error}
        </Text>
      </Panel>
    );
  }
  if (isAudioOnly || isRemoteAudioOnly) {
    return (
      <Panel glyph="👤" heading={isRemoteAudioOnly ? `${remoteName} is audio-only` : 'Audio-only call'}>
        {phase !== 'connected' && <Text muted>{labelOf(WAITS, phase, 'Connecting…')}</Text>}
        <ConsultTimer startedAt={startedAt} alwaysRun variant="overlay" />
        <StatusBadge label="Audio only" tone="info" />
      </Panel>
    );
  }
  return (
    <View style={styles.panel}>
      <Waiting text={labelOf(WAITS, phase, 'Connecting…')} />
    </View>
  );
}

export const Panel = ({ glyph, heading, children }: { glyph: string; heading: string; children: ReactNode }) => (
  <View style={styles.panel}>
    <Text aria-hidden allowFontScaling={false} style={styles.glyph}>
      {glyph}
    </Text>
    <Text variant="heading" role="heading" center>
      {heading}
    </Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  panel: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
  glyph: { fontSize: 56 },
});
