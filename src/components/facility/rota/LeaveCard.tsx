import { formatDate } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';

import { decisionButton, LEAVE_DECISIONS, type RotaDesk } from './decisions';
import { isPending, type Leave } from './rota';

export function LeaveCard({ leave, desk }: { leave: Leave; desk: RotaDesk }) {
  const { id, staffUserId, startDate, endDate } = leave;
  const isOwn = staffUserId === desk.me;
  const mayDecide = desk.isManager && !isOwn;
  const mayCancel = isOwn || leave.requestedBy === desk.me;
  const days = startDate === endDate ? [startDate] : [startDate, endDate];
  return (
    <Card gap="sm">
      <CardHead
        title={dots(!isOwn && desk.nameOf(staffUserId), `${titleCase(leave.leaveType)} leave`)}
        caption={days.map(formatDate).filter(Boolean).join(' to ')}
      >
        <StatusBadge status={leave.status || 'pending'} />
      </CardHead>
      {isPending(leave) && (
        <SmallButtons
          buttons={[
            mayDecide && decisionButton(desk, id, LEAVE_DECISIONS.approve),
            mayDecide && decisionButton(desk, id, LEAVE_DECISIONS.deny),
            mayCancel && decisionButton(desk, id, LEAVE_DECISIONS.cancel),
          ]}
        />
      )}
    </Card>
  );
}
