import { router } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { isFacilityContextRequired } from '@/components/shell/facility-choice/facilityChoices';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { POLL_INTERVALS } from '@/core/api/settings';
import { useLabOrders } from '@/core/data/useLabOrders';
import {
  isAwaitingValidation,
  isIncoming,
  isProcessed,
  isUnpaid,
  type LabOrder,
  patientNameOf,
} from '@/core/rules/lab/labOrder';
import { titleCase } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { PairedList } from '@/ui/lists/PairedList';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';
import { toast } from '@/ui/toast';

import { consoleStepForMatch } from '../orders/stepForMatch';
import { useLabRole } from '../orders/useLabRole';
import { useLabSheets } from '../orders/useLabSheets';
import { useSeedCatalog } from '../orders/useSeedCatalog';
import { BenchTools } from '../specimens/BenchTools';
import { AnalyzerSheet } from './AnalyzerSheet';
import { ConsoleCard } from './ConsoleCard';
import { useAnalyzerDesk } from './useAnalyzerDesk';
import { useOneTapSteps } from './useOneTapSteps';

const EMPTY = {
  incoming: {
    emoji: '🔬',
    title: 'No incoming orders',
    description: 'New lab orders routed to your laboratory will appear here.',
  },
  done: { emoji: '🗂', title: 'No processed orders', description: 'Completed and cancelled orders live here.' },
};

interface LabBoardProps {
  labId: string;
  /** For somebody from the platform, who only looks. */
  visit?: { name: string; onLeave: () => void };
}

/** All orders of a laboratory, each with the steps that the person may take. */
export function LabBoard({ labId, visit }: LabBoardProps) {
  const role = useLabRole();
  const { isBench, isFrontDesk, isDeskOrAdmin, isAdmin } = role;
  const poll = useLabOrders(labId, { interval: POLL_INTERVALS.queue, eager: true });
  const { data: orders } = poll;
  const { open, openClaim, collections, sheets, dueOf, tubes } = useLabSheets(labId, poll);
  const { take, busy } = useOneTapSteps(labId, poll);
  const analyzer = useAnalyzerDesk(isBench ? labId : null, poll);
  const seedCatalog = useSeedCatalog(labId);
  const [tab, setTab] = useState<keyof typeof EMPTY>('incoming');

  const isVisitOver = isFacilityContextRequired(poll.error);
  const leave = useEffectEvent(() => visit?.onLeave());
  useEffect(() => {
    if (isVisitOver) leave();
  }, [isVisitOver]);

  const incoming = orders?.filter(isIncoming);
  // What is to be read back stays in sight, though a colleague has released its order.
  const openOrders = orders?.filter((order) => isIncoming(order) || dueOf(order) > 0);
  const processed = orders?.filter(isProcessed);
  const strays = analyzer.runs && analyzer.conflicts && analyzer.runs.length + analyzer.conflicts.length;
  const openMatch = (order: LabOrder) => {
    const step = consoleStepForMatch(order, role);
    if (step) open(step, order);
    else if (isBench || isFrontDesk)
      toast.info(`${patientNameOf(order)}: no step is due here. ${titleCase(order.status)}.`);
  };

  const header = (
    <Stack bottom="md">
      {visit && (
        <Stack top="sm">
          <Notice
            tone="info"
            text={visit.name}
            note="Read-only view. Lab staff receive and report orders."
            button={{ label: 'Choose another laboratory', onPress: visit.onLeave }}
          />
        </Stack>
      )}
      <Stack gap="none">
        <WorkHeader
          left={<BackNav />}
          context={isFrontDesk ? 'Lab Front Desk & Handout' : 'Incoming lab orders'}
          live={!!incoming?.length && !poll.stale}
          liveLabel={isFrontDesk ? 'awaiting payment or pickup' : 'awaiting processing'}
        />
        <Tiles
          tiles={[
            { label: 'Incoming', value: incoming?.length, tone: 'primary' },
            { label: 'Unpaid (Gate #1)', value: incoming?.filter(isUnpaid).length, tone: 'warning' },
            { label: 'Sign-Off Due', value: incoming?.filter(isAwaitingValidation).length, tone: 'neutral' },
            { label: 'Processed', value: processed?.length, tone: 'secondary' },
          ]}
        />
      </Stack>
      <SmallButtons
        oneLine
        variant="outline"
        buttons={[
          (isBench || isFrontDesk) && { label: 'Claim Transfer PIN', onPress: openClaim },
          isDeskOrAdmin && { label: 'Assist Patient', onPress: () => router.push('/patient-assist') },
          isDeskOrAdmin && { label: 'Verify Patient', onPress: () => router.push('/patient-verify') },
          isBench && {
            label: `Analyzer & Sync (${strays ?? '—'})`,
            variant: strays ? 'secondary' : 'outline',
            onPress: analyzer.open,
          },
          isAdmin && seedCatalog,
        ]}
      />
      <BenchTools labId={labId} orders={orders} collections={collections} onOpenOrder={openMatch} />
      <SegmentedTabs
        options={[
          { value: 'incoming', label: 'Incoming', badge: incoming?.length },
          { value: 'done', label: 'Processed' },
        ]}
        value={tab}
        onChange={setTab}
      />
    </Stack>
  );
  return (
    <>
      <PairedList
        back={false}
        ListHeaderComponent={header}
        keyExtractor={({ id }, place) => id || String(place)}
        data={(tab === 'incoming' ? openOrders : processed) ?? []}
        state={{ of: poll, empty: EMPTY[tab] }}
        renderItem={({ item }) => (
          <ConsoleCard
            order={item}
            due={dueOf(item)}
            queuedTube={tubes.queuedFor(item)}
            tubeRefusal={tubes.refusalOf(item)}
            isBusy={busy(item.id)}
            onOpen={open}
            onTake={take}
          />
        )}
      />
      {sheets}
      <AnalyzerSheet desk={analyzer} />
    </>
  );
}
