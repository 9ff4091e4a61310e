/*
 * Gathers the urgent counts for the signed-in role from one poll of its own and from the shared
 * readings of labs, prescriptions, the queue board, alerts and unread notifications. The role
 * decides which kinds matter, and the kinds decide which readings are switched on. What the
 * readings hold is merged into one set of counts, from which the visible badges are built. The
 * hooks are called on every render, as React needs, and are turned off by a flag or an empty id
 * instead of being skipped.
 */
import { useEffect, useRef } from 'react';

import { POLL_INTERVALS } from '@/core/api/settings';
import { scopeOf, useAuthStore } from '@/core/session/authStore';

import { useRpmAlerts } from './rpmAlerts';
import {
  alertCounts,
  badgeKindsForRole,
  buildVisibleBadges,
  fetchUrgentCounts,
  labCounts,
  prescriptionCounts,
  queueCounts,
  type BadgeKind,
  type UrgentCounts,
} from './urgentBadges';
import { useSlaBoard } from './slaBoard';
import { useLabOrders } from './useLabOrders';
import { usePoll } from './usePoll';
import { useSitePrescriptions } from './useSitePrescriptions';
import { useUnreadCount } from './useUnreadCount';

/** What is urgent for who is signed in. However many headers and tabs show it, it is counted once. */
export function useUrgentBadges({ enabled = true, focused }: { enabled?: boolean; focused?: boolean } = {}) {
  const role = useAuthStore(({ user }) => user?.role);
  const facilityId = useAuthStore(({ user }) => user?.facilityId);
  const scope = useAuthStore(scopeOf);
  const kinds = badgeKindsForRole(role);
  const held = useRef<UrgentCounts>(undefined);
  // The last counts go in with the request through the ref, so the reader has earlier figures at
  // hand. The key carries the role as well as the scope, since the role decides what is fetched.
  const poll = usePoll(() => fetchUrgentCounts(role, facilityId, held.current), {
    share: 'badges',
    pollKey: `${role}:${scope}`,
    interval: POLL_INTERVALS.slaBoard,
    enabled: enabled && kinds.length > 0,
    focused,
  });
  // Runs after every render, so the next fetch finds the latest data without the ref being written
  // during render.
  useEffect(() => {
    held.current = poll.data;
  });
  const labId = (kinds.includes('pending_lab') && facilityId) || '';
  const lab = useLabOrders(labId, { interval: POLL_INTERVALS.slaBoard, enabled, focused });
  // A platform pharmacist gets no site id even with a facility set, which keeps the site's poll
  // off and its list out of the counts.
  const siteId = (kinds.includes('pending_prescriptions') && role !== 'platform_pharmacist' && facilityId) || '';
  const site = useSitePrescriptions(siteId, { interval: POLL_INTERVALS.slaBoard, enabled, focused });
  const watchesQueue = kinds.includes('queue') || kinds.includes('sla_breaches');
  const board = useSlaBoard(facilityId, { enabled: enabled && watchesQueue, focused });
  // Called without data, alertCounts serves here for its keys: they tell which kinds come from
  // alerts.
  const watchesAlerts = kinds.some((kind) => kind in alertCounts());
  const alerts = useRpmAlerts({ interval: POLL_INTERVALS.slaBoard, enabled: enabled && watchesAlerts, focused });
  // Read for every role, since every header has a bell: so it isn't asked again from screen to screen.
  const isUrgent = kinds.includes('unread_messages');
  // The interval is left out, not passed as undefined, when unread messages aren't urgent:
  // useUnreadCount spreads its options over its default, and an undefined would replace it.
  const unread = useUnreadCount({ enabled, focused, ...(isUrgent && { interval: POLL_INTERVALS.slaBoard }) });

  // From what is held: one failed read is no all-clear.
  const counted = {
    ...poll.data,
    ...queueCounts(board.data),
    ...alertCounts(alerts.data),
    ...labCounts(lab.data),
    ...prescriptionCounts(siteId ? site.data : undefined),
    unread_messages: unread.data,
  };
  const stale = [poll, lab, site, board, alerts].some((read) => read.stale);
  const badges = buildVisibleBadges(counted, kinds, stale, role);
  // Taken from the visible badges, so a kind without a badge is absent here and not 0.
  const counts: Partial<Record<BadgeKind, number>> = Object.fromEntries(badges.map(({ kind, count }) => [kind, count]));
  const refresh = async () =>
    void (await Promise.all([
      poll.refresh(),
      watchesQueue && board.refresh(),
      watchesAlerts && alerts.refresh(),
      lab.refresh(),
      site.refresh(),
      unread.refresh(),
    ]));
  return {
    badges,
    counts,
    loading: poll.loading || board.loading || alerts.loading,
    stale,
    refresh,
  };
}
