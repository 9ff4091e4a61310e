import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { titleCase } from '@/core/rules/words';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { Stack } from '@/ui/Stack';

import { type Delivery, isRiderActive, jobName } from '../delivery';
import { HandoverSheet } from '../handover/HandoverSheet';
import { useRiderLocationTelemetry } from '../useRiderLocationTelemetry';
import { ActiveDeliveryCard } from './ActiveDeliveryCard';
import { AssignedList } from './AssignedList';
import { useAssigned } from './useAssigned';

/** The rider's working screen: each job from the pharmacy's door to the patient's. */
export function ActiveDeliveriesScreen() {
  const assigned = useAssigned();
  const { refresh, update } = assigned;
  const deliveryIds = (assigned.data ?? []).filter(isRiderActive).map(({ id }) => id);
  const { lastCoords, tracking, permissionStatus } = useRiderLocationTelemetry({ deliveryIds });
  const {
    row: handingOver,
    open,
    close,
  } = useOpenRow(assigned.data?.filter(isOnItsWay), 'This delivery has been handed over, or is no longer yours.');
  const { run, busy } = useAction();

  const moveOn = (job: Delivery, status: string) => {
    haptic.light();
    void run(`${job.id} ${job.status}`, () => deliveryApi.updateStatus(job.id, { status, location: lastCoords }), {
      about: jobName(job),
      ok: `Marked as ${titleCase(status)}`,
      fail: 'Could not update status',
      // The next step needn't wait for the list.
      then: () => update((jobs) => jobs.map((one) => (one.id === job.id ? { ...one, status } : one))),
      refresh,
    });
  };
  return (
    <>
      <AssignedList
        title="Active Deliveries"
        subtitle="Your assigned deliveries"
        headerRight={<HeaderActions />}
        assigned={assigned}
        empty={{ title: 'No active deliveries', description: 'Deliveries assigned to you will appear here.' }}
        ListHeaderComponent={
          deliveryIds.length ? (
            <Stack bottom="md">
              <Notice {...GPS[tracking ? 'on' : permissionStatus === 'denied' ? 'denied' : 'waiting']} />
            </Stack>
          ) : null
        }
        renderItem={({ item }) => (
          <ActiveDeliveryCard
            delivery={item}
            here={lastCoords}
            isBusy={busy(`${item.id} ${item.status}`)}
            onMove={moveOn}
            onHandOver={open}
          />
        )}
      />
      {handingOver && (
        <HandoverSheet
          key={handingOver.id}
          from="list"
          delivery={handingOver}
          position={lastCoords}
          refresh={refresh}
          onClose={close}
        />
      )}
    </>
  );
}

const isOnItsWay = ({ status }: Delivery) => status === 'in_transit';

const GPS = {
  on: { tone: 'success', text: '📡 Live GPS location sharing active' },
  denied: { tone: 'warning', text: '📍 Enable foreground location permission to share live ETA with patients' },
  waiting: { tone: 'neutral', text: '📍 Preparing GPS telemetry…' },
} as const;
