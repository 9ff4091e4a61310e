import { router } from 'expo-router';
import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { listOf } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { rowsOf } from '@/core/rules/answers';
import { statusIn } from '@/core/rules/statusIn';
import { useFacilityId } from '@/core/session/useFacilityId';
import { PairedList } from '@/ui/lists/PairedList';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';

import { readRadiologyOrder } from '../order/radiologyOrder';
import { useRadiologyRights } from '../order/useRadiologyRights';
import { CoverageCard } from '../signoff/CoverageCard';
import { ClaimWalkInSheet } from './ClaimWalkInSheet';
import { OrderRow } from './OrderRow';
import { useScanDesk } from './useScanDesk';
import { isOpenStat, listsOf } from './worklist';

const EMPTY = {
  worklist: { emoji: '🩻', title: 'Worklist clear', description: 'Incoming imaging orders will appear here.' },
  scheduled: { emoji: '🩻', title: 'Nothing scheduled' },
  done: { emoji: '🩻', title: 'No completed studies' },
};

/** The imaging centre's home: its orders by urgency, and the ways to everything else. */
export function ImagingTab() {
  const facilityId = useFacilityId();
  const poll = usePoll(() => loadOrders(facilityId), { interval: 30_000, pollKey: facilityId, enabled: !!facilityId });
  const [tab, setTab] = useState<keyof typeof EMPTY>('worklist');
  const [isClaiming, setClaiming] = useState(false);

  const orders = poll.data ?? [];
  const lists = listsOf(orders);
  const count = (counted: unknown[]) => (poll.data || !facilityId ? counted.length : undefined);
  const pending = count(orders.filter(statusIn('pending')));

  const header = (
    <Stack bottom="md">
      <Stack gap="none">
        <WorkHeader
          context="Imaging"
          live={!!poll.data && !poll.stale}
          liveLabel="worklist"
          stats={{ Pending: pending, 'In progress': count(orders.filter(statusIn('in_progress'))) }}
        />
        <Shortcuts onClaim={() => setClaiming(true)} />
      </Stack>
      <Coverage />
      <Tiles
        tiles={[
          { label: 'STAT', value: count(orders.filter(isOpenStat)), alarm: 'warning' },
          { label: 'Pending', value: pending, tone: 'primary' },
          { label: 'Scheduled', value: count(lists.scheduled), tone: 'neutral' },
        ]}
      />
      <SegmentedTabs
        options={[
          { value: 'worklist', label: 'Worklist', badge: lists.worklist.length },
          { value: 'scheduled', label: 'Scheduled', badge: lists.scheduled.length },
          { value: 'done', label: 'Done' },
        ]}
        value={tab}
        onChange={setTab}
      />
    </Stack>
  );
  return (
    <>
      <PairedList
        ListHeaderComponent={header}
        data={lists[tab]}
        keyExtractor={({ id }, place) => id || String(place)}
        state={{ of: poll, empty: EMPTY[tab], idle: !facilityId && EMPTY[tab] }}
        renderItem={({ item }) => <OrderRow order={item} />}
      />
      <ClaimWalkInSheet visible={isClaiming} onClaimed={poll.refresh} onClose={() => setClaiming(false)} />
    </>
  );
}

const loadOrders = async (centerId: string) =>
  rowsOf(centerId && (await radiologyStaffApi.orders(centerId)), readRadiologyOrder);

const countPendingSignoff = async () => listOf(await radiologyStaffApi.pendingSignoff()).length;

function Shortcuts({ onClaim }: { onClaim: () => void }) {
  const may = useRadiologyRights();
  const { data: waiting } = usePoll(countPendingSignoff, { interval: 30_000 });
  const { launchCounterScanDesk } = useScanDesk({
    missing: 'Install Quenmara Counter to open Scan Desk directly.',
    failed: 'Could not launch Counter Scan Desk',
  });
  const administration = [
    { label: '📋 Catalog', onPress: () => router.push('/imaging/catalog') },
    { label: '₦ Commissions', onPress: () => router.push('/imaging/commissions') },
    { label: '📒 Credit Book', onPress: () => router.push('/facility/credit-book') },
    { label: '🧾 Scan Desk', onPress: launchCounterScanDesk },
  ];
  return (
    <SmallButtons
      oneLine
      variant="outline"
      buttons={[
        may('order') && { label: '➕ New Order', variant: 'primary', onPress: () => router.push('/imaging/new-order') },
        { label: '🔑 Claim Walk-In', onPress: onClaim },
        { label: waiting ? `✍️ Sign-Off (${waiting})` : '✍️ Sign-Off', onPress: () => router.push('/imaging/signoff') },
        ...(may('administer') ? administration : []),
      ]}
    />
  );
}

function Coverage() {
  const may = useRadiologyRights();
  return (
    <CoverageCard
      covered="✓ Sign-Off Coverage Active"
      uncovered="⚠️ Radiologist Sign-Off Coverage Needed"
      figures={({ designated, remote, pending }) =>
        `${designated} in-house · ${remote} teleradiology · ${pending} pending sign-off`
      }
      button={may('administer') && { label: 'Sign-Off', onPress: () => router.push('/imaging/signoff') }}
    />
  );
}
