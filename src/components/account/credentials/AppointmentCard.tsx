import { wordOf } from '@/core/rules/answers';
import { formatCalendarDay } from '@/core/rules/days';
import { humanizeRole } from '@/core/rules/roles';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import type { PractitionerRole } from '@/core/session/practitioner';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';
import type { StatusTone } from '@/ui/theme';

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
  const { facilityName, facilityId, role, employmentType, status, recertificationDueAt } = appointment;
  const isActive = status === 'active';
  return (
    <Card gap="sm" tone={isCurrent ? 'primary' : undefined}>
      <CardHead
        title={wordOf(facilityName, facilityId)}
        caption={dots(titleCase(humanizeRole(role)), employmentType ?? 'appointment')}
      >
        <StatusBadge status={status} tone={labelOf(TONES, status, 'neutral')} />
      </CardHead>
      {!!recertificationDueAt && (
        <Caption
          text={`Access recertification due ${formatCalendarDay(recertificationDueAt, undefined, undefined, 'soon')}`}
        />
      )}
      {isCurrent ? (
        <Caption tone="primary" text="Current appointment" />
      ) : (
        <SmallButtons
          variant="outline"
          disabled={!isActive || disabled}
          buttons={[
            {
              label: isActive ? 'Switch to this appointment' : `Appointment ${status}`,
              loading: isSwitching,
              onPress: onSwitch,
            },
          ]}
        />
      )}
    </Card>
  );
}
