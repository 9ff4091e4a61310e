import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { deliveryApi } from '@/core/api/endpoints/deliveries';
import type { LatLng } from '@/core/rules/positions';
import { timeAgo } from '@/core/rules/time';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { openLink } from '@/platform/links';
import { Button } from '@/ui/Button';
import { DeliveryRouteMap } from '@/ui/DeliveryRouteMap';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
import { PairedList } from '@/ui/PairedList';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';
import { useNow } from '@/ui/useNow';

import { type Delivery, feeOf, isRiderActive, UNKNOWN_ADDRESS } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';
import { HandoverSheet } from '../handover/HandoverSheet';
import { useRiderLocationTelemetry } from '../useRiderLocationTelemetry';
import { useAssigned } from './useAssigned';

/** The rider's working screen: each job from the pharmacy's door to the patient's. */
export function ActiveDeliveriesScreen() {
  const assigned = useAssigned();
  const { refresh } = assigned;
  const deliveryIds = (assigned.data ?? []).filter(isRiderActive).map(({ id }) => id);
  const { lastCoords, tracking, permissionStatus } = useRiderLocationTelemetry({ deliveryIds });
  const [handingOver, setHandingOver] = useState<Delivery>();
  const { run, busy } = useAction();

  const moveOn = ({ id }: Delivery, status: string) => {
    haptic.light();
    void run(id, () => deliveryApi.updateStatus(id, { status, location: lastCoords }), {
      ok: `Marked as ${titleCase(status)}`,
      fail: 'Could not update status',
      refresh,
    });
  };
  return (
    <>
      <PairedList
        title="Active Deliveries"
        subtitle="Your assigned deliveries"
        headerRight={<HeaderActions />}
        data={assigned.data ?? []}
        keyExtractor={({ id }, place) => id || String(place)}
        state={{
          of: assigned,
          skeletons: 3,
          whenStale: 'nothing',
          empty: {
            emoji: '🛵',
            title: 'No active deliveries',
            description: 'Deliveries assigned to you will appear here.',
          },
        }}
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
            isMoving={busy(item.id)}
            onMove={moveOn}
            onHandOver={setHandingOver}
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
          onClose={() => setHandingOver(undefined)}
        />
      )}
    </>
  );
}

const GPS = {
  on: { tone: 'success', text: '📡 Live GPS location sharing active' },
  denied: { tone: 'warning', text: '📍 Enable foreground location permission to share live ETA with patients' },
  waiting: { tone: 'neutral', text: '📍 Preparing GPS telemetry…' },
} as const;

/** The only changes of status that the app sends; "delivered" comes of the patient's code. */
const RIDER_NEXT_STEPS = {
  assigned: { label: '📦 Picked up', status: 'picked_up' },
  picked_up: { label: '🛵 In transit', status: 'in_transit' },
};

interface ActiveDeliveryCardProps {
  delivery: Delivery;
  here?: LatLng;
  isMoving: boolean;
  onMove: (delivery: Delivery, status: string) => void;
  onHandOver: (delivery: Delivery) => void;
}

function ActiveDeliveryCard({ delivery, here, isMoving, onMove, onHandOver }: ActiveDeliveryCardProps) {
  const { status = 'assigned', contactPhone, address = UNKNOWN_ADDRESS } = delivery;
  const now = useNow(60_000);
  const next = labelOf(RIDER_NEXT_STEPS, status, undefined);
  const handOver = () => {
    haptic.light();
    onHandOver(delivery);
  };
  return (
    <DeliveryCard
      delivery={delivery}
      emoji="🛵"
      meta={dots(`Fee: ${feeOf(delivery)}`, timeAgo(delivery.createdAt, now))}
    >
      {!!contactPhone && (
        <Button
          label={`📞 ${contactPhone}`}
          variant="outline"
          size="sm"
          onPress={() => openLink(`tel:${contactPhone.replace(/[^\d+]/g, '')}`)}
        />
      )}
      <DeliveryRouteMap
        compact
        height={145}
        pickup={delivery.pickup}
        dropoff={delivery.dropoff}
        dropoffLabel="Patient"
        rider={delivery.rider ?? here}
        riderLabel="You"
        encodedPolyline={delivery.encodedPolyline}
        addressText={address}
      />
      {next && (
        <Button
          label={isMoving ? 'Updating...' : next.label}
          disabled={isMoving}
          onPress={() => onMove(delivery, next.status)}
        />
      )}
      {status === 'in_transit' && <Button label="✅ Enter Patient OTP & Confirm" onPress={handOver} />}
    </DeliveryCard>
  );
}
