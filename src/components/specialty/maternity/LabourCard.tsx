import { timeAgo } from '@/core/rules/time';
import { plural, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { BoardCard } from '../board/BoardCard';
import type { BoardLabourRow } from './maternityBoard';

export function LabourCard({ labour }: { labour: BoardLabourRow }) {
  const { name, status, minutesInStage, onsetAt, openAlerts } = labour;
  const now = useNow(60_000);
  const onset = onsetAt ? `Onset ${timeAgo(onsetAt, now)}` : 'Stage timing not recorded';
  return (
    <BoardCard
      title={name}
      subtitle={minutesInStage === undefined ? onset : `${minutesInStage} min in this stage`}
      badge={<StatusBadge label={titleCase(status)} tone={status === 'second_stage' ? 'urgent' : 'info'} />}
    >
      <Caption tone="danger" text={openAlerts > 0 && plural(openAlerts, 'open chart alert')} />
    </BoardCard>
  );
}
