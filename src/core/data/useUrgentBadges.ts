import { POLL_INTERVALS } from '@/core/api/settings';
import { scopeOf, useAuthStore } from '@/core/session/authStore';

import { badgeKindsForRole, buildVisibleBadges, fetchUrgentCounts, type BadgeKind } from './urgentBadges';
import { usePoll } from './usePoll';
import { useUnreadCount } from './useUnreadCount';

/** What is urgent for who is signed in. However many headers and tabs show it, it is counted once. */
export function useUrgentBadges({ enabled = true, focused }: { enabled?: boolean; focused?: boolean } = {}) {
  const role = useAuthStore(({ user }) => user?.role);
  const facilityId = useAuthStore(({ user }) => user?.facilityId);
  const scope = useAuthStore(scopeOf);
  const kinds = badgeKindsForRole(role);
  const poll = usePoll(() => fetchUrgentCounts(role, facilityId), {
    ...{ share: 'badges', pollKey: `${role}:${scope}`, interval: POLL_INTERVALS.slaBoard },
    ...{ enabled: enabled && kinds.length > 0, focused },
  });
  // Read for every role, since every header has a bell: so it isn't asked again from screen to screen.
  const isUrgent = kinds.includes('unread_messages');
  const unread = useUnreadCount({ enabled, focused, ...(isUrgent && { interval: POLL_INTERVALS.slaBoard }) });

  const counted = { ...poll.data, unread_messages: unread.error ? null : unread.data };
  const badges = buildVisibleBadges(counted, kinds, poll.stale, role);
  const counts: Partial<Record<BadgeKind, number>> = Object.fromEntries(badges.map(({ kind, count }) => [kind, count]));
  const refresh = async () => void (await Promise.all([poll.refresh(), unread.refresh()]));
  return { badges, counts, loading: poll.loading, stale: poll.stale, refresh };
}
