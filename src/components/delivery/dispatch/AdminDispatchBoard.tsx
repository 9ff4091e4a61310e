import { router } from 'expo-router';
import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListScreen } from '@/ui/lists/ListScreen';
import { RecordState } from '@/ui/lists/RecordState';
import { PillTabs } from '@/ui/PillTabs';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';

import { ActiveCard } from './ActiveCard';
import { AgentList } from './AgentList';
import type { DeliveryAnalytics } from './board';
import { CompletedCard } from './CompletedCard';
import { DispatchCard } from './DispatchCard';
import { useBoard } from './useBoard';
import { useDispatch } from './useDispatch';

const DISPATCHERS = ['admin', 'super_admin', 'pharmacy_admin'];

/** The facility's dispatch desk. */
export function AdminDispatchBoard({ role }: { role: string }) {
  const isDispatcher = DISPATCHERS.includes(role);
  const { lists, agents, analytics, refresh } = useBoard(isDispatcher);
  const dispatch = useDispatch(refresh);
  const [view, setView] = useState<keyof typeof lists | 'analytics'>('dispatch');
  const { dispatch: pending, active, completed } = lists;
  const online = agents.filter((agent) => agent.online);
  const shown = view === 'analytics' ? undefined : { ...lists[view], empty: EMPTY[view] };

  return (
    <ListScreen
      data={shown?.rows ?? []}
      onRefresh={() => void refresh()}
      state={
        shown && {
          of: { ...shown.read, refresh },
          empty: shown.empty,
          idle: !isDispatcher && !shown.read.data && !shown.read.error && shown.empty,
          fail: view === 'active' ? 'Could not load active deliveries' : undefined,
          skeletons: 3,
        }
      }
      renderItem={({ item }) => {
        if (view === 'dispatch') return <DispatchCard request={item} agents={online} dispatch={dispatch} />;
        if (view === 'active') return <ActiveCard delivery={item} isLive={!active.read.stale} dispatch={dispatch} />;
        return <CompletedCard delivery={item} />;
      }}
      ListHeaderComponent={
        <Stack gap="none" bottom="md">
          <WorkHeader
            context="Delivery operations"
            live={active.rows.length > 0 && !active.read.stale}
            liveLabel={`${active.rows.length} in transit`}
            stats={{
              Pending: pending.read.data && pending.rows.length,
              Active: active.read.data && active.rows.length,
              'Online agents': pending.read.data && online.length,
            }}
          />
          <PillTabs
            value={view}
            onChange={setView}
            options={[
              { value: 'dispatch', label: 'Dispatch', badge: pending.rows.length },
              { value: 'active', label: 'Active', badge: active.rows.length },
              { value: 'completed', label: 'Completed & Proof', badge: completed.rows.length },
              { value: 'analytics', label: 'Analytics' },
            ]}
          />
        </Stack>
      }
      ListFooterComponent={
        <Stack top="md">
          {view === 'dispatch' && agents.length > 0 && <AgentList agents={agents} />}
          {view === 'active' && (
            <Card tone="primary" tinted onPress={() => router.push('/delivery/live-map')}>
              <CardHead title="Live delivery map" caption="Track all active deliveries on a single map" />
            </Card>
          )}
          {view === 'analytics' && (
            <RecordState of={analytics} skeletons={2}>
              {(figures) => <Figures {...figures} />}
            </RecordState>
          )}
        </Stack>
      }
    />
  );
}

const Figures = ({ total, delivered, successRate, minutes }: DeliveryAnalytics) => (
  <Tiles
    tiles={[
      { label: 'Total', value: total, tone: 'primary' },
      { label: 'Delivered', value: delivered, tone: 'accent' },
      { label: 'Success rate', value: successRate === null ? null : `${successRate}%`, tone: 'secondary' },
      { label: 'Avg time', value: minutes ? `${minutes}m` : null, tone: 'warning' },
    ]}
  />
);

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
