import { router } from 'expo-router';
import { type ReactNode, useState } from 'react';

import { AvailabilityPill } from '@/components/account/availability/AvailabilityPill';
import { useDoctorAvailability } from '@/components/account/availability/useDoctorAvailability';
import { CredentialRequiredCard } from '@/components/account/credentials/CredentialRequiredCard';
import { useCredentialGate } from '@/components/account/credentials/useCredentialGate';
import { POLL_INTERVALS } from '@/core/api/settings';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useAuthStore } from '@/core/session/authStore';
import { ListScreen } from '@/ui/lists/ListScreen';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Strip } from '@/ui/Strip';
import { useIsWide } from '@/ui/useCentred';
import { useNow } from '@/ui/useNow';

import type { QueueRow } from '../queueRow';
import { PendingRefillsButton } from '../refills/PendingRefillsButton';
import { loadPendingRefills } from '../refills/refills';
import { ClaimRefusalNotice } from './ClaimRefusalNotice';
import { DeclineSheet } from './DeclineSheet';
import { emptyQueueOf } from './emptyQueue';
import { HoldSheet } from './HoldSheet';
import { HoursNudge } from './HoursNudge';
import { fetchQueue } from './lineStep';
import { PatientBriefSheet } from './PatientBriefSheet';
import { QueueFilters } from './QueueFilters';
import { QueueHeading } from './QueueHeading';
import { QueueItem } from './QueueItem';
import { filterRows, isFiltered, queueListsOf, type QueueFilter, type QueueTab } from './queueLists';
import { QueueMetrics } from './QueueMetrics';
import { queueViewerOf, type QueueViewer } from './queueViewer';
import { useQueueActions } from './useQueueActions';

/** Who waits for a doctor, the sickest first. */
export function QueueScreen() {
  const viewer = queueViewerOf(useAuthStore((session) => session.user));
  const gate = useCredentialGate();
  const { blocked } = gate;
  const availability = useDoctorAvailability({ blocked });
  const queue = useQueue(viewer);
  const { refresh } = queue;
  const { actions, briefed, holding, declining, refusal } = useQueueActions(viewer, refresh);
  const [tab, setTab] = useState<QueueTab>('all');
  const [filter, setFilter] = useState<QueueFilter>('all');
  // The server may go on listing a declined patient for a poll or two.
  const [declined, setDeclined] = useState<string[]>([]);
  const now = useNow(60_000);

  const lists = queueListsOf(queue.data?.filter(({ id }) => !declined.includes(id)) ?? [], viewer.id);
  const hasRows = lists.all.length > 0;
  const isOffDuty = viewer.isDoctor && availability.ready && !availability.online;
  /** As the queue has it now, not as it was when a sheet opened. */
  const latest = (row: QueueRow) => lists.all.find(({ id }) => id === row.id) ?? row;
  const briefRefusal = briefed && refusal && refusal.rowId === briefed.row.id ? refusal : undefined;

  return (
    <>
      <ListScreen
        data={isFiltered(tab) ? filterRows(lists[tab], filter, now) : lists[tab]}
        state={{
          of: queue,
          empty: emptyQueueOf(tab, blocked, isOffDuty),
          skeletons: 4,
          whenStale: hasRows ? 'nothing' : 'replace',
          whenRefused: hasRows ? 'banner' : 'replace',
        }}
        renderItem={({ item }) => <QueueItem row={item} viewer={viewer} isUnlicensed={blocked} actions={actions} />}
        ListHeaderComponent={
          <>
            <QueueHeading queue={queue} lists={lists} isOnDuty={availability.online} now={now} />
            <Stack gap="sm" bottom="sm">
              <CredentialRequiredCard state={gate} />
              {refusal && !briefRefusal && <ClaimRefusalNotice refusal={refusal} actions={actions} />}
              <Row equal={340}>
                {(viewer.mayAddWalkIn || viewer.mayRecordVitals || viewer.mayManageRefills) && (
                  <Stack gap="sm">
                    <Shortcuts viewer={viewer}>
                      {viewer.isDoctor && <AvailabilityPill {...availability} onPress={availability.toggle} />}
                    </Shortcuts>
                    {viewer.isDoctor && <HoursNudge />}
                    {viewer.mayManageRefills && <Refills onAddendumSaved={refresh} />}
                  </Stack>
                )}
                <QueueMetrics lists={queue.data && lists} viewer={viewer} now={now} onOpen={actions.open} />
              </Row>
              <QueueFilters lists={lists} now={now} tab={tab} onTab={setTab} filter={filter} onFilter={setFilter} />
            </Stack>
          </>
        }
      />
      {briefed && (
        <PatientBriefSheet
          {...briefed}
          row={latest(briefed.row)}
          viewer={viewer}
          gate={gate}
          refusal={briefRefusal}
          actions={actions}
        />
      )}
      {holding && <HoldSheet key={holding.id} row={latest(holding)} actions={actions} />}
      {declining && (
        <DeclineSheet
          key={declining.row.id}
          {...declining}
          row={latest(declining.row)}
          viewer={viewer}
          refresh={refresh}
          onDeclined={(id) => setDeclined((ids) => [...ids, id])}
          onClose={actions.closeDecline}
        />
      )}
    </>
  );
}

const useQueue = (viewer: QueueViewer) =>
  useCachedQuery(
    viewer.readsFacility ? 'pro.queue.facilityQueue' : 'pro.queue.myConsultations',
    () => fetchQueue(viewer),
    { interval: POLL_INTERVALS.queue, ttlMs: 45_000 },
  );

/** After the doctor's own switch. On a phone they share a line, so that the first patient is in sight. */
function Shortcuts({ viewer: { mayAddWalkIn, mayRecordVitals }, children }: ShortcutsProps) {
  const isWide = useIsWide();
  const all = (
    <>
      {children}
      <SmallButtons
        buttons={[
          mayAddWalkIn && {
            label: 'Register walk-in patient',
            variant: 'outline',
            onPress: () => router.push('/(tabs)/walkins'),
          },
          mayRecordVitals && { label: 'Record vitals', variant: 'ghost', onPress: () => router.push('/(tabs)/vitals') },
        ]}
      />
    </>
  );
  return isWide ? <Stack gap="sm">{all}</Stack> : <Strip>{all}</Strip>;
}

interface ShortcutsProps {
  viewer: QueueViewer;
  children: ReactNode;
}

function Refills({ onAddendumSaved }: { onAddendumSaved: () => void }) {
  const refills = useCachedQuery('pro.queue.pendingRefills', () => loadPendingRefills(20), { interval: 120_000 });
  return <PendingRefillsButton label="Pending Refill Requests" refills={refills} onAddendumSaved={onAddendumSaved} />;
}
