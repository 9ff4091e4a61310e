import { formatCalendarDay } from '@/core/rules/days';
import { humanizeRole } from '@/core/rules/roles';
import { labelOf, titleCase } from '@/core/rules/words';
import type { PractitionerRole } from '@/core/session/practitioner';
import { Caption } from '@/ui/Caption';
import { Stack } from '@/ui/Stack';
import { Row } from '@/ui/Row';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { type StatusTone, useTheme } from '@/ui/theme';

interface AppointmentCardProps {
  appointment: PractitionerRole;
  isCurrent: boolean;
  isSwitching: boolean;
  disabled: boolean;
  onSwitch: () => void;
}

const TONES: Record<string, StatusTone> = { active: 'success', pending: 'warning', suspended: 'danger' };

/** One place where the person works, and the way to work there now. */
export function AppointmentCard(props: AppointmentCardProps) {
  const { appointment, isCurrent, isSwitching, disabled, onSwitch } = props;
  const { color } = useTheme();
  const { facilityName, facilityId, role, employmentType, status, recertificationDueAt } = appointment;
  const isActive = status === 'active';
  return (
    <Card style={[{ gap: 10 }, isCurrent && { borderColor: color.primary }]}>
      <Row gap="md" align="start">
        <Stack gap="none" grow>
          <Text variant="bodyMedium">{facilityName ?? facilityId}</Text>
          <Caption text={`${titleCase(humanizeRole(role))} · ${employmentType ?? 'appointment'}`} />
        </Stack>
        <StatusBadge status={status} tone={labelOf(TONES, status, 'neutral')} />
      </Row>
      {!!recertificationDueAt && (
        <Caption
          text={`Access recertification due ${formatCalendarDay(recertificationDueAt, undefined, undefined, 'soon')}`}
        />
      )}
      {isCurrent ? (
        <Caption tone="primary" text="Current appointment" />
      ) : (
        <Button
          label={isActive ? 'Switch to this appointment' : `Appointment ${status}`}
          variant="outline"
          size="sm"
          fullWidth={false}
          loading={isSwitching}
          disabled={!isActive || disabled}
          onPress={onSwitch}
          style={{ alignSelf: 'flex-start' }}
        />
      )}
    </Card>
  );
}
