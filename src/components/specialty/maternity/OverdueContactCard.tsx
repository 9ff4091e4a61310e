import { AgeCaption } from '@/ui/AgeCaption';
import { StatusBadge } from '@/ui/StatusBadge';

import { BoardCard } from '../board/BoardCard';
import type { PostnatalOverdueContact } from './maternityBoard';

export function OverdueContactCard({ contact: { name, timing, scheduledAt } }: { contact: PostnatalOverdueContact }) {
  return (
    <BoardCard title={name} subtitle={timing} badge={<StatusBadge status="overdue" tone="warning" />}>
      <AgeCaption of="Was due" since={scheduledAt} />
    </BoardCard>
  );
}
