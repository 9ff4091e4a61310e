import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { spacing } from '@/ui/tokens';

import { ConsultTimer } from '../workspace/ConsultTimer';
import { CtrlButton } from './CallControls';
import type { CallState } from './callState';
import { PatientInfoOverlay } from './PatientInfoOverlay';
import { SELF_VIEW_WIDTH } from './SelfView';
import { Tag } from './Tag';
import type { CalledPatient } from './useCalledConsultation';

const QUALITY_TONES = { good: 'success', fair: 'warning', poor: 'danger' } as const;

interface CallBarProps {
  state: CallState;
  startedAt?: number;
  patient?: CalledPatient;
}

/** The top of the call: how it stands, for how long, and with whom. It gives way, so that the controls stay in reach. */
export function CallBar({ state: { phase, quality }, startedAt, patient }: CallBarProps) {
  const [isInfoOpen, setInfoOpen] = useState(false);
  const status =
    phase === 'connected' ? `Connected · ${quality}` : phase === 'reconnecting' ? 'Reconnecting' : 'Video visit';
  return (
    <Stack gap="sm" grow>
      <Row between wrap>
        <Tag text={status} tone={QUALITY_TONES[quality]} />
        <Row>
          {patient && (
            <CtrlButton
              glyph={isInfoOpen ? '✕' : 'ℹ'}
              label="Toggle patient info"
              onPress={() => setInfoOpen(!isInfoOpen)}
            />
          )}
          <ConsultTimer startedAt={startedAt} alwaysRun variant="overlay" />
        </Row>
      </Row>
      <View style={styles.besideSelfView}>
        <Row wrap>
          <Tag text="Encrypted call" />
          <Tag text="Not recorded" />
        </Row>
        {patient && isInfoOpen && <PatientInfoOverlay patient={patient} />}
      </View>
    </Stack>
  );
}

const styles = StyleSheet.create({
  besideSelfView: { flexShrink: 1, gap: spacing.sm, marginRight: SELF_VIEW_WIDTH + spacing.xs },
});
