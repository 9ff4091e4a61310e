import type { EmptyStateProps } from '@/ui/EmptyState';

import type { QueueTab } from './queueLists';

/** Why there is nobody to see, and what would change that. */
export function emptyQueueOf(tab: QueueTab, isUnlicensed: boolean, isOffDuty: boolean): EmptyStateProps {
  if (isUnlicensed) return UNLICENSED;
  return isOffDuty && tab === 'waiting' ? OFF_DUTY : BY_TAB[tab];
}

const UNLICENSED = {
  emoji: '🪪',
  title: 'Credentials required',
  description:
    'Patients are not routed to you until your professional licence is verified. Add or renew it from your staff identity screen.',
};

const OFF_DUTY = {
  emoji: '🌙',
  title: "You're offline",
  description:
    "New patients won't be routed to you while you're offline. Toggle Online above to start receiving consults.",
};

const CLAIM_ONE = 'Claim a patient from the Waiting tab to get started.';

const BY_TAB: Record<QueueTab, EmptyStateProps> = {
  all: { emoji: '🩺', title: 'No consults', description: CLAIM_ONE },
  waiting: { emoji: '✅', title: 'Queue is clear', description: 'New patients will appear here the moment they join.' },
  in_progress: { emoji: '🩺', title: 'No consults in progress', description: CLAIM_ONE },
  mine: { emoji: '🩺', title: 'No claimed consults', description: CLAIM_ONE },
  completed: { emoji: '📋', title: 'Nothing completed yet', description: 'Completed consults will appear here.' },
};
