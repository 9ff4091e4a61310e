import { useState } from 'react';

import { Badge } from '@/ui/Badge';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Dot } from '@/ui/Dot';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';

import { ConsultTimer, OVER_PICTURE } from '../workspace/ConsultTimer';
import type { PatientSummary } from '../workspace/patientSummary';
import { CtrlButton } from './CallControls';
import type { CallState } from './callState';
import { PatientInfoOverlay } from './PatientInfoOverlay';

const QUALITY_TONES = { good: 'success', fair: 'warning', poor: 'danger' } as const;

interface CallBarProps {
  state: CallState;
  startedAt?: number;
  summary?: PatientSummary;
}

/** The top of the call: how it stands, for how long, and with whom. */
export function CallBar({ state: { phase, quality }, startedAt, summary }: CallBarProps) {
  const [isInfoOpen, setInfoOpen] = useState(false);
  const status =
    phase === 'connected' ? `Connected · ${quality}` : phase === 'reconnecting' ? 'Reconnecting' : 'Video visit';
  return (
    <Stack gap="sm">
      <Row between wrap>
        <Tag text={status} tone={QUALITY_TONES[quality]} />
        <Row>
          {summary && (
            <CtrlButton
              glyph={isInfoOpen ? '✕' : 'ℹ'}
              label="Toggle patient info"
              onPress={() => setInfoOpen(!isInfoOpen)}
            />
          )}
          <ConsultTimer startedAt={startedAt} alwaysRun variant="overlay" />
        </Row>
      </Row>
      <Row wrap>
        <Tag text="Encrypted call" />
        <Tag text="Not recorded" />
      </Row>
      {summary && isInfoOpen && <PatientInfoOverlay summary={summary} />}
    </Stack>
  );
}

export const Tag = ({ text, tone }: { text: string; tone?: Tone }) => (
  <Badge fill={OVER_PICTURE}>
    {tone && <Dot tone={tone} />}
    <Text variant="caption" aria-live="polite">
      {text}
    </Text>
  </Badge>
);

interface CallNoticesProps {
  state: CallState;
  onSwitch: () => void;
  onDismiss: () => void;
}

export function CallNotices({ state, onSwitch, onDismiss }: CallNoticesProps) {
  const { phase, prompt, isAudioOnly, isRemoteAudioOnly, remoteName } = state;
  return (
    <Stack align="center" gap="sm">
      {prompt === 'raised' && !isAudioOnly && (
        <Card
          title="Poor network detected. Switch to audio-only for better quality?"
          tone="warning"
          accessibilityRole="alert"
        >
          <Row equal={100}>
            <Button label="Switch" size="sm" onPress={onSwitch} />
            <Button label="Dismiss" size="sm" variant="outline" onPress={onDismiss} />
          </Row>
        </Card>
      )}
      {isRemoteAudioOnly && !isAudioOnly && <Tag text={`${remoteName} switched to audio-only`} tone="info" />}
      {phase === 'reconnecting' && <Tag text="Connection lost — reconnecting…" tone="warning" />}
    </Stack>
  );
}
