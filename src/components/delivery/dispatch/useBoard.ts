import { deliveryAdminApi, deliveryApi } from '@/core/api/endpoints/deliveries';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';
import { useFacilityId } from '@/core/session/useFacilityId';

import { readDeliveries } from '../delivery';
import { activeOf, completedOf, readAnalytics, readDispatchQueue } from './board';

/** The dispatch desk's three lists, each with the read that it stands or falls with, and its figures. */
export function useBoard(enabled: boolean) {
  const facilityId = useFacilityId() || undefined;
  const every = (interval: number) => ({ interval, enabled, pollKey: facilityId });
  const pending = usePoll(
    async () => readDispatchQueue(await deliveryAdminApi.pendingRequests(facilityId)),
    every(POLL_INTERVALS.queue),
  );
  const live = usePoll(
    async () => readDeliveries(await deliveryAdminApi.live(facilityId)),
    every(POLL_INTERVALS.slaBoard),
  );
  const facility = usePoll(
    async () => readDeliveries(await deliveryApi.getFacilityDeliveries({ status: 'all', facilityId })),
    every(POLL_INTERVALS.queue),
  );
  const analytics = usePoll(async () => readAnalytics(await deliveryAdminApi.analytics(facilityId)), every(60_000));
  const refresh = async () => void (await Promise.all([pending.refresh(), live.refresh(), facility.refresh()]));

  const active = activeOf(live.data ?? [], facility.data ?? []);
  // Either read is enough to show rows; that there are none waits for both.
  const awaited = active.length ? undefined : [live, facility].find(({ loading }) => loading);
  const answered = live.data || !facility.data ? live : facility;
  return {
    lists: {
      dispatch: { rows: pending.data?.requests ?? [], read: pending },
      active: { rows: active, read: awaited ?? answered },
      completed: { rows: completedOf(facility.data ?? []), read: facility },
    },
    agents: pending.data?.agents ?? [],
    analytics,
    refresh,
  };
}
