import { notificationsApi } from '@/core/api/endpoints/notifications';
import { POLL_INTERVALS } from '@/core/api/settings';
import { scopeOf, useAuthStore } from '@/core/session/authStore';

import { fieldsOf } from '@/core/base/readers';
import { usePoll, type PollOptions, type PollResult } from './usePoll';

/** The unread notifications of who is signed in: one poll for the bell, the badges and the home screen. */
export function useUnreadCount(
  options: Partial<Pick<PollOptions, 'interval' | 'enabled' | 'focused'>> = {},
): PollResult<number> {
  const pollKey = useAuthStore(scopeOf);
  return usePoll(readUnreadCount, { interval: POLL_INTERVALS.notifications, ...options, pollKey, share: 'unread' });
}

async function readUnreadCount(): Promise<number> {
  const { count } = fieldsOf(await notificationsApi.unreadCount());
  return typeof count === 'number' ? count : 0;
}
