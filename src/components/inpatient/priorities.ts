import { labelOf, titleCase } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

/** Of orders, tasks and review requests. */
export const PRIORITIES = [
  { value: 'routine', label: 'Routine' },
  { value: 'urgent', label: 'Urgent' },
  { value: 'stat', label: 'STAT' },
];

const TONES: Record<string, StatusTone> = { urgent: 'warning', stat: 'danger' };

export const priorityTone = (priority: string): StatusTone => labelOf(TONES, priority, 'neutral');

export const priorityLabel = (priority: string): string => (priority === 'stat' ? 'STAT' : titleCase(priority));
