import { labelOf } from '@/core/rules/words';
import { StatusBadge } from '@/ui/StatusBadge';
import type { StatusTone } from '@/ui/theme';

/** Orders and reviews are urgent or "stat"; flags are of medium or high priority. */
const TONES: Record<string, StatusTone> = { urgent: 'warning', stat: 'danger', medium: 'warning', high: 'danger' };

/** In capitals, unless it is given a label. */
export const PriorityBadge = ({ priority, label }: { priority: string | undefined; label?: string }) =>
  !!priority && (
    <StatusBadge label={label ?? priority.toUpperCase()} tone={labelOf(TONES, priority, 'neutral')} dot={false} />
  );
