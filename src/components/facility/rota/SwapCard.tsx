import { formatDate } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';

import { decisionButton, SWAP_DECISIONS, type RotaDesk } from './decisions';
import { isPending, type ShiftSubstitution } from './rota';

interface SwapCardProps {
  swap: ShiftSubstitution;
  desk: RotaDesk;
  onChooseCover: (swap: ShiftSubstitution) => void;
}

export function SwapCard({ swap, desk, onChooseCover }: SwapCardProps) {
  const { id, fromStaffUserId, toStaffUserId } = swap;
  const isOwn = [swap.requestedBy, fromStaffUserId].includes(desk.me);
  const mayDecide = desk.isManager && fromStaffUserId !== desk.me;
  const approval = toStaffUserId
    ? decisionButton(desk, id, SWAP_DECISIONS.approve)
    : { label: 'Choose cover', loading: desk.busy(id), onPress: () => onChooseCover(swap) };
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
            mayDecide && decisionButton(desk, id, SWAP_DECISIONS.deny),
            isOwn && decisionButton(desk, id, SWAP_DECISIONS.cancel),
          ]}
        />
      )}
    </Card>
  );
}
