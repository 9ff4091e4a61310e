import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Dot } from '@/ui/Dot';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

interface AvailabilityCardProps {
  title: string;
  caption: string;
  isWarning?: boolean;
  /** Nothing while it isn't known: then both ways are open. */
  online?: boolean;
  saving: boolean;
  disabled?: boolean;
  onSwitch: (isOn: boolean) => void;
}

/** Whether work is sent to the person now, and what changes it. */
export function AvailabilityCard(props: AvailabilityCardProps) {
  const { title, caption, isWarning, online, saving, disabled, onSwitch } = props;
  const button = (isOn: boolean) => (
    <Button
      label={isOn ? 'Go online' : 'Go offline'}
      variant={isOn ? 'primary' : 'outline'}
      size="sm"
      fullWidth={false}
      loading={saving}
      disabled={disabled}
      onPress={() => onSwitch(isOn)}
    />
  );
  return (
    <Card gap="sm">
      <Row gap="md">
        <Dot tone={isWarning ? 'warning' : online ? 'success' : 'neutral'} size={10} />
        <Stack gap="xs" grow aria-live="polite">
          <Text variant="bodyMedium">{title}</Text>
          <Caption tone={isWarning ? 'warning' : undefined} text={caption} />
        </Stack>
        {online !== undefined && button(!online)}
      </Row>
      {online === undefined && (
        <Row end>
          {button(false)}
          {button(true)}
        </Row>
      )}
    </Card>
  );
}
