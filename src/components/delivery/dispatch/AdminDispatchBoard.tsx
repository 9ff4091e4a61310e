import { router } from 'expo-router';
import { useState } from 'react';

import { CommandHeader } from '@/components/shell/header/CommandHeader';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { deliveryAdminApi, deliveryApi } from '@/core/api/endpoints/deliveries';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListScreen } from '@/ui/ListScreen';
import { PillTabs } from '@/ui/PillTabs';
import { RecordState } from '@/ui/RecordState';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';

import { readDeliveries } from '../delivery';
import { activeOf, completedOf, readAnalytics, readDispatchQueue } from './board';
import { ActiveCard, Agents, CompletedCard, DispatchCard } from './cards';
import { useDispatch } from './useDispatch';

const DISPATCHERS = ['admin', 'super_admin', 'pharmacy_admin'];

/** The facility's dispatch desk. */
export function AdminDispatchBoard({ role }: { role: string }) {
  const facilityId = useFacilityId() || undefined;
  const enabled = DISPATCHERS.includes(role);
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
  const dispatch = useDispatch(refresh);
  const [view, setView] = useState<keyof typeof EMPTY | 'analytics'>('dispatch');

  const { requests = [], agents = [] } = pending.data ?? {};
  const online = agents.filter((agent) => agent.online);
  const active = activeOf(live.data ?? [], facility.data ?? []);
  const completed = completedOf(facility.data ?? []);
  // Either list is enough to show the active ones.
  const either = live.data || (live.error && !facility.data && !facility.loading) ? live : facility;
  const list = view === 'analytics' ? undefined : { dispatch: pending, active: either, completed: facility }[view];
  const empty = view === 'analytics' ? undefined : EMPTY[view];

  return (
    <ListScreen
      data={{ dispatch: requests, active, completed, analytics: [] }[view]}
      onRefresh={() => void refresh()}
      state={
        list &&
        empty && {
          of: { ...list, refresh },
          empty,
          idle: !enabled && !list.data && !list.error && empty,
          skeletons: 3,
          whenStale: 'nothing',
        }
      }
      renderItem={({ item }) => {
        if (view === 'dispatch') return <DispatchCard request={item} agents={online} dispatch={dispatch} />;
        return view === 'active' ? (
          <ActiveCard delivery={item} dispatch={dispatch} />
        ) : (
          <CompletedCard delivery={item} />
        );
      }}
      ListHeaderComponent={
        <Stack gap="none" top="sm" bottom="md">
          <CommandHeader
            context="Delivery operations"
            live={active.length > 0}
            liveLabel={`${active.length} in transit`}
            right={<HeaderActions />}
            stats={[
              { label: 'Pending', value: pending.data ? requests.length : '—' },
              { label: 'Active', value: either.data ? active.length : '—' },
              { label: 'Online agents', value: pending.data ? online.length : '—' },
            ]}
          />
          <PillTabs
            value={view}
            onChange={setView}
            options={[
              { value: 'dispatch', label: 'Dispatch', badge: requests.length },
              { value: 'active', label: 'Active', badge: active.length },
              { value: 'completed', label: 'Completed & Proof', badge: completed.length },
              { value: 'analytics', label: 'Analytics' },
            ]}
          />
        </Stack>
      }
      ListFooterComponent={
        <Stack top="md">
          {view === 'dispatch' && agents.length > 0 && <Agents agents={agents} />}
          {view === 'active' && (
            <Card tone="primary" tinted onPress={() => router.push('/delivery/live-map')}>
              <CardHead title="Live delivery map" caption="Track all active deliveries on a single map" />
            </Card>
          )}
          {view === 'analytics' && (
            <RecordState of={analytics} skeletons={2} whenStale="nothing">
              {({ total, delivered, successRate, minutes }) => (
                <Tiles
                  tiles={[
                    { label: 'Total', value: total, tone: 'primary' },
                    { label: 'Delivered', value: delivered, tone: 'accent' },
                    {
                      label: 'Success rate',
                      value: successRate === null ? null : `${successRate}%`,
                      tone: 'secondary',
                    },
                    { label: 'Avg time', value: minutes ? `${minutes}m` : null, tone: 'warning' },
                  ]}
                />
              )}
            </RecordState>
          )}
        </Stack>
      }
    />
  );
}

const EMPTY = {
  dispatch: {
    emoji: '✅',
    title: 'No pending deliveries',
    description: 'New delivery requests will appear here for dispatch.',
  },
  active: {
    emoji: '🛵',
    title: 'No active deliveries',
    description: 'Deliveries currently in transit will appear here with live tracking.',
  },
  completed: {
    emoji: '📋',
    title: 'No completed deliveries yet',
    description: 'Delivered parcels with OTP verification and proof of delivery will appear here.',
  },
};
