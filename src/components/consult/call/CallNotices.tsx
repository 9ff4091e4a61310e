import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';

import type { CallState } from './callState';
import { Tag } from './Tag';

interface CallNoticesProps {
  state: CallState;
  onSwitch: () => void;
  onDismiss: () => void;
  onCallAgain: () => void;
}

export function CallNotices({ state, onSwitch, onDismiss, onCallAgain }: CallNoticesProps) {
  const { phase, isLost, prompt, isAudioOnly, isRemoteAudioOnly, remoteName } = state;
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
      {phase === 'reconnecting' && !isLost && <Tag text="Connection lost — reconnecting…" tone="warning" />}
      {phase === 'reconnecting' && isLost && (
        <Card title={`${remoteName} doesn't answer. The connection is lost.`} tone="danger" accessibilityRole="alert">
          <Button label="End and call again" size="sm" onPress={onCallAgain} />
        </Card>
      )}
    </Stack>
  );
}
