import { useCareStationStore, type StationStepIn } from '@/core/api/careStation';
import { formatCountdown, secondsUntilExpiry } from '@/core/rules/countdown';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { haptic } from '@/ui/haptic';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

/** Who has stepped in, and for how much longer. */
export function StepInBar() {
  const stepIn = useCareStationStore((device) => device.stepIn);
  return stepIn && <Countdown key={stepIn.expiresAt} stepIn={stepIn} />;
}

function Countdown({ stepIn: { staff, expiresAt } }: { stepIn: StationStepIn }) {
  const left = secondsUntilExpiry(expiresAt, useNow(1000));
  const lock = () => {
    haptic.select();
    useCareStationStore.getState().lock();
  };
  return (
    <Card tone="primary" tinted elevation="none">
      <Row>
        <Stack grow gap="none" aria-live="polite">
          <Text variant="label">{`Stepped in: ${staff.name}`}</Text>
          <Caption text={`Locks automatically in ${formatCountdown(left * 1000)}`} />
        </Stack>
        <Button label="Lock" variant="outline" size="sm" fullWidth={false} onPress={lock} />
      </Row>
    </Card>
  );
}
