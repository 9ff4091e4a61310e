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
  online: boolean;
  saving: boolean;
  disabled?: boolean;
  onSwitch: () => void;
}

/** Whether work is sent to the person now, and the button that changes it. */
export function AvailabilityCard({ title, caption, online, saving, disabled, onSwitch }: AvailabilityCardProps) {
  return (
    <Card>
      <Row gap="md">
        <Dot tone={online ? 'success' : 'neutral'} size={10} />
        <Stack gap="xs" grow aria-live="polite">
          <Text variant="bodyMedium">{title}</Text>
          <Caption text={caption} />
        </Stack>
        <Button
          label={online ? 'Go offline' : 'Go online'}
          variant={online ? 'outline' : 'primary'}
          size="sm"
          fullWidth={false}
          loading={saving}
          disabled={disabled}
          onPress={onSwitch}
        />
      </Row>
    </Card>
  );
}
