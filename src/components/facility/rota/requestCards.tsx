import { enterpriseSchedulingApi } from '@/core/api/endpoints/shifts';
import { formatDate } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons, type SmallButton } from '@/ui/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';

import { isPending, type Leave, type ShiftSubstitution } from './rota';

/** Who looks at the requests, and how they decide on one. */
export interface RotaDesk {
  me: string;
  isManager: boolean;
  nameOf: (userId: string) => string;
  busy: (id: string) => boolean;
  decide: (id: string, send: () => Promise<unknown>, ok: string, fail: string) => void;
}

const NOT_CANCELLED = 'Could not cancel the request';

/** One decision at a time for a request: its buttons are busy together. */
const decisionsOf =
  (id: string, { busy, decide }: RotaDesk) =>
  (label: string, send: (id: string) => Promise<unknown>, ok: string, fail: string): SmallButton => ({
    label,
    variant: label === 'Approve' ? 'primary' : 'outline',
    loading: busy(id),
    onPress: () => decide(id, () => send(id), ok, fail),
  });

export function LeaveCard({ leave, desk }: { leave: Leave; desk: RotaDesk }) {
  const { staffUserId, startDate, endDate } = leave;
  const isOwn = staffUserId === desk.me;
  const mayDecide = desk.isManager && !isOwn;
  const decision = decisionsOf(leave.id, desk);
  const { approveLeave, denyLeave, cancelLeave } = enterpriseSchedulingApi;
  return (
    <Card gap="sm">
      <CardHead
        title={dots(!isOwn && desk.nameOf(staffUserId), `${titleCase(leave.leaveType)} leave`)}
        caption={[...new Set([startDate, endDate])].map(formatDate).filter(Boolean).join(' to ')}
      >
        <StatusBadge status={leave.status || 'pending'} />
      </CardHead>
      {isPending(leave) && (
        <SmallButtons
          buttons={[
            mayDecide &&
              decision(
                'Approve',
                approveLeave,
                'Leave approved. Check the rota for shifts that need cover.',
                'Could not approve leave',
              ),
            mayDecide && decision('Deny', denyLeave, 'Leave denied', 'Could not deny leave'),
            (isOwn || leave.requestedBy === desk.me) &&
              decision('Cancel request', cancelLeave, 'Leave request cancelled', NOT_CANCELLED),
          ]}
        />
      )}
    </Card>
  );
}

interface SwapCardProps {
  swap: ShiftSubstitution;
  desk: RotaDesk;
  onChooseCover: (swap: ShiftSubstitution) => void;
}

export function SwapCard({ swap, desk, onChooseCover }: SwapCardProps) {
  const { fromStaffUserId, toStaffUserId } = swap;
  const isOwn = [swap.requestedBy, fromStaffUserId].includes(desk.me);
  const mayDecide = desk.isManager && fromStaffUserId !== desk.me;
  const decision = decisionsOf(swap.id, desk);
  const { approveSubstitution, denySubstitution, cancelSubstitution } = enterpriseSchedulingApi;
  const approval = toStaffUserId
    ? decision('Approve', approveSubstitution, 'Swap approved', 'Could not approve the swap')
    : { label: 'Choose cover', loading: desk.busy(swap.id), onPress: () => onChooseCover(swap) };
  return (
    <Card gap="sm">
      <CardHead
        title={isOwn ? 'Your swap request' : `${swap.fromStaffName || desk.nameOf(fromStaffUserId)} needs cover`}
        caption={[
          dots(formatDate(swap.date) || 'Date not set', swap.timeRange, swap.place),
          `Cover: ${toStaffUserId ? swap.toStaffName || desk.nameOf(toStaffUserId) : 'a manager will choose'}`,
        ]}
      >
        <StatusBadge status={swap.status || 'pending'} />
      </CardHead>
      <Caption text={swap.reason} numberOfLines={2} />
      {isPending(swap) && (
        <SmallButtons
          buttons={[
            mayDecide && approval,
            mayDecide && decision('Deny', denySubstitution, 'Swap denied', 'Could not deny the swap'),
            isOwn && decision('Cancel request', cancelSubstitution, 'Request cancelled', NOT_CANCELLED),
          ]}
        />
      )}
    </Card>
  );
}
