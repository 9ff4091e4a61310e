import { formatDate } from '@/core/rules/time';
import { dots, plural, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { EmptyState } from '@/ui/EmptyState';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { SectionHeader } from '@/ui/SectionHeader';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { canAskForCover, hasPendingCover, type Shift, type ShiftSubstitution } from './rota';

interface UpcomingShiftsProps {
  upcoming: Shift[];
  cancelled: number;
  swaps?: ShiftSubstitution[];
  onAskCover: (shift: Shift) => void;
}

export const UpcomingShifts = ({ upcoming, cancelled, swaps, onAskCover }: UpcomingShiftsProps) => (
  <Stack gap="sm">
    <SectionHeader title="Upcoming shifts" />
    {upcoming.map((shift) => (
      <Card key={shift.id} gap="sm">
        <CardHead
          title={formatDate(shift.date) || 'Date not set'}
          caption={[
            dots(shift.timeRange, shift.place),
            shift.role && dots(titleCase(shift.role), shift.isOnCall && 'On call'),
          ]}
        >
          {!!shift.status && <StatusBadge status={shift.status} />}
        </CardHead>
        <Caption
          text={hasPendingCover(shift.shiftId, swaps) && 'Cover requested. Waiting for a manager.'}
          tone="warning"
        />
        <SmallButtons
          buttons={[
            canAskForCover(shift, swaps) && {
              label: 'Ask for cover',
              variant: 'outline',
              onPress: () => onAskCover(shift),
            },
          ]}
        />
      </Card>
    ))}
    {upcoming.length ? (
      <Caption
        text={cancelled > 0 && `${plural(cancelled, 'cancelled shift is', 'cancelled shifts are')} not shown.`}
      />
    ) : (
      <EmptyState fill={false} title="No upcoming shifts" description={whyNone(cancelled)} />
    )}
  </Stack>
);

function whyNone(cancelled: number): string {
  if (!cancelled) return 'Shifts your manager puts you on will appear here.';
  return `Your manager cancelled ${cancelled === 1 ? 'one shift' : `${cancelled} shifts`}. New shifts will appear here.`;
}
