import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { centralApi } from '@/core/api/endpoints/central';
import { usePoll } from '@/core/data/usePoll';
import { formatWaitMinutes } from '@/core/rules/central/careDesk';
import { triageBandOf } from '@/core/rules/queue/triageBand';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PairedList } from '@/ui/lists/PairedList';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { TriageBadge } from '@/ui/TriageBadge';

import { couldNotRefresh } from '../couldNotRefresh';
import { useLatest } from '../useLatest';
import { DoctorPicker } from './DoctorPicker';
import { loadCentralQueue, loadCentralStaff, type CentralQueueEntry } from './hub';

const MANAGING_ROLES = ['admin', 'super_admin', 'customer_service', 'receptionist'];
const RELEASE_REASON = 'Released back to Central waiting queue by Quenmara Central';

/** Who waits for a central doctor, or is with one. */
export function CentralQueueScreen() {
  const isManaging = useAuthStore(({ user }) => MANAGING_ROLES.includes(user?.role ?? ''));
  const queue = usePoll(loadCentralQueue, { interval: 15_000 });
  const staff = usePoll(loadCentralStaff, { interval: 60_000, enabled: isManaging });
  const { row: assigning, open: openPicker, close: closePicker } = useOpenRow(queue.data);
  const atPicker = useLatest(assigning?.id);
  const { run, busy } = useAction();
  const { refresh } = queue;
  const waiting = queue.data?.filter(({ status }) => status === 'waiting').map(({ id }) => id);

  const assign = (entry: CentralQueueEntry, doctorId: string) =>
    run(entry.id, () => centralApi.assignQueue(entry.id, doctorId), {
      about: entry.patientName,
      ok: 'Patient assigned to Central doctor',
      fail: 'Could not assign doctor',
      // Another patient's picker may be open by then.
      isCurrent: () => atPicker() === entry.id,
      then: closePicker,
      refresh,
    });
  const release = (entry: CentralQueueEntry) =>
    run(entry.id, () => centralApi.releaseQueue(entry.id, RELEASE_REASON), {
      about: entry.patientName,
      ok: 'Patient returned to waiting queue',
      fail: 'Could not release visit',
      refresh,
    });
  const autoAssign = () =>
    run('auto', () => centralApi.autoAssignQueue(), {
      on: waiting,
      ok: (routed) =>
        routed
          ? 'Next waiting patient routed to on-duty doctor'
          : { message: 'No waiting patients in Quenmara Central queue', variant: 'info' },
      fail: 'No on-duty doctor available for auto-assignment right now',
      refresh,
    });

  return (
    <>
      <PairedList
        ListHeaderComponent={
          <>
            <WorkHeader
              context="Central queue"
              live={!!queue.data && !queue.stale}
              liveLabel="live"
              stats={{ 'In queue': queue.data?.length, Waiting: waiting?.length }}
            />
            {isManaging && !!waiting?.length && (
              <Stack bottom="md">
                <Button
                  label="Auto-assign next waiting patient"
                  size="sm"
                  variant="outline"
                  loading={busy('auto')}
                  onPress={autoAssign}
                />
              </Stack>
            )}
          </>
        }
        data={queue.data ?? []}
        state={{
          of: queue,
          skeletons: 3,
          staleNotice: couldNotRefresh(queue.error),
          empty: {
            emoji: '🩺',
            title: 'Nobody is waiting',
            description: 'Patients waiting for a Central doctor will appear here.',
          },
        }}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <EntryCard
            entry={item}
            isManaging={isManaging}
            isBusy={busy(item.id)}
            onAssign={openPicker}
            onRelease={release}
          />
        )}
      />
      {assigning && (
        <DoctorPicker
          key={assigning.id}
          entry={assigning}
          staff={staff}
          isBusy={busy(assigning.id)}
          onPick={(doctorId) => assign(assigning, doctorId)}
          onClose={closePicker}
        />
      )}
    </>
  );
}

interface EntryCardProps {
  entry: CentralQueueEntry;
  isManaging: boolean;
  isBusy: boolean;
  onAssign: (id: string) => void;
  onRelease: (entry: CentralQueueEntry) => void;
}

function EntryCard({ entry, isManaging, isBusy, onAssign, onRelease }: EntryCardProps) {
  const { patientName, doctorName, status, triageCategory, waitMinutes, coverForSiteName } = entry;
  const isHeld = status === 'assigned' || status === 'in_consultation';
  return (
    <Card gap="sm">
      <CardHead title={patientName || 'Patient'} caption={doctorName ? `With ${doctorName}` : 'No doctor yet'}>
        {!!status && <StatusBadge status={status} />}
      </CardHead>
      <Row wrap>
        {/* Filled, a routine one looks like a button. */}
        {!!triageCategory && <TriageBadge band={triageCategory} filled={triageBandOf(triageCategory) !== 'routine'} />}
        <Caption text={`Waiting ${formatWaitMinutes(waitMinutes)}`} />
        <Caption text={coverForSiteName && `Cover for ${coverForSiteName}`} tone="info" />
      </Row>
      {isManaging && (
        <SmallButtons
          buttons={[
            status === 'waiting' && { label: 'Assign doctor', loading: isBusy, onPress: () => onAssign(entry.id) },
            isHeld && { label: 'Reassign', variant: 'outline', disabled: isBusy, onPress: () => onAssign(entry.id) },
            isHeld && { label: 'Release to queue', variant: 'ghost', loading: isBusy, onPress: () => onRelease(entry) },
          ]}
        />
      )}
    </Card>
  );
}
