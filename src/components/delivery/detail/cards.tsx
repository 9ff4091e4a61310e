import { formatDateTime } from '@/core/rules/time';
import { titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Row } from '@/ui/Row';
import { share } from '@/ui/share';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { type Delivery, DELIVERY_STEPS, feeOf, UNKNOWN_ADDRESS } from '../delivery';
import { type BlindedParcelSlip, MARKER_INSTRUCTION } from '../slip';

export function StatusCard({ delivery: { status = 'pending', reached } }: { delivery: Delivery }) {
  const current = status === 'delivered' ? DELIVERY_STEPS.length : DELIVERY_STEPS.indexOf(status);
  return (
    <Card gap="md">
      <CardHead title="Delivery status">
        <StatusBadge status={status} />
      </CardHead>
      {DELIVERY_STEPS.map((step, place) => (
        <Row key={step} gap="md">
          <StatusBadge
            label={place < current ? '✓' : String(place + 1)}
            tone={place < current ? 'success' : place === current ? 'info' : 'neutral'}
            dot={false}
          />
          <Stack grow gap="none">
            <Text variant="label" muted={place > current} strong={place === current}>
              {titleCase(step)}
            </Text>
            <Caption text={reached.find((entry) => entry.status === step)?.when} />
          </Stack>
        </Row>
      ))}
    </Card>
  );
}

export const DetailsCard = ({ delivery }: { delivery: Delivery }) => (
  <Card gap="md">
    <CardHead title="Details" />
    <Facts
      facts={[
        ['Type', titleCase(delivery.type) || 'Delivery'],
        ['Pharmacy', delivery.pharmacyName ?? '—'],
        ['Pickup', delivery.pickupAddress ?? UNKNOWN_ADDRESS],
        ['Destination', delivery.address ?? UNKNOWN_ADDRESS],
        ['Rider', delivery.agentName],
        ['Rider phone', delivery.agentPhone],
        ['Contact', delivery.contactPhone],
        ['Instructions', delivery.instructions],
        ['Fee', feeOf(delivery)],
        ['Time slot', delivery.timeSlot],
        ['Created', formatDateTime(delivery.createdAt)],
        ['Delivered', formatDateTime(delivery.deliveredAt)],
      ]}
    />
  </Card>
);

export const SlipCard = ({ slip }: { slip: BlindedParcelSlip }) => (
  <Card gap="md">
    <CardHead title="Blinded Parcel Label (Print or Marker)" />
    <Facts
      facts={[
        ['Order / Waybill #', slip.orderLabel],
        ['Parcel Label', slip.blindedDescription],
        ['Deliver To', slip.deliverTo],
        ['Address', slip.destinationAddressLine],
      ]}
    />
    <Caption text={MARKER_INSTRUCTION} />
    <Button
      label="Share / Print Parcel Slip"
      variant="outline"
      size="sm"
      onPress={() => share({ title: slip.title, message: slip.text }).catch(() => {})}
    />
  </Card>
);
