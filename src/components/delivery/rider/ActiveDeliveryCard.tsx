import { dialLink } from '@/core/rules/phone';
import type { LatLng } from '@/core/rules/positions';
import { labelOf } from '@/core/rules/words';
import { openLink } from '@/platform/links';
import { AgeCaption } from '@/ui/AgeCaption';
import { Button } from '@/ui/Button';
import { DeliveryRouteMap } from '@/ui/DeliveryRouteMap';
import { haptic } from '@/ui/haptic';
import { Stack } from '@/ui/Stack';
import { useSeen } from '@/ui/useSeen';

import { type Delivery, feeOf } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';

/** The only changes of status that the app sends; "delivered" comes of the patient's code. */
const RIDER_NEXT_STEPS = {
  assigned: { label: '📦 Picked up', status: 'picked_up' },
  picked_up: { label: '🛵 In transit', status: 'in_transit' },
};

interface ActiveDeliveryCardProps {
  delivery: Delivery;
  here?: LatLng;
  isBusy: boolean;
  onMove: (delivery: Delivery, status: string) => void;
  onHandOver: (id: string) => void;
}

export function ActiveDeliveryCard({ delivery, here, isBusy, onMove, onHandOver }: ActiveDeliveryCardProps) {
  const { id, status = 'assigned', contactPhone } = delivery;
  const next = labelOf(RIDER_NEXT_STEPS, status, undefined);
  // The next step stands where the last one did, under a finger that may still be meant for that.
  const isSeen = useSeen(status) === status;
  const handOver = () => {
    haptic.light();
    onHandOver(id);
  };
  const step = next
    ? { label: isBusy ? 'Updating...' : next.label, disabled: isBusy, onPress: () => onMove(delivery, next.status) }
    : status === 'in_transit' && { label: '✅ Enter Patient OTP & Confirm', onPress: handOver };
  return (
    <DeliveryCard
      delivery={delivery}
      emoji="🛵"
      more={<AgeCaption text={`Fee: ${feeOf(delivery)}`} since={delivery.createdAt} />}
    >
      {!!contactPhone && (
        <Button
          label={`📞 ${contactPhone}`}
          variant="outline"
          size="sm"
          onPress={() => openLink(dialLink(contactPhone))}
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
        addressText={delivery.address}
      />
      {step && (
        <Stack pointerEvents={isSeen ? 'auto' : 'none'}>
          <Button {...step} />
        </Stack>
      )}
    </DeliveryCard>
  );
}
