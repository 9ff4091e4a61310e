import { formatDateTime } from '@/core/rules/time';
import { titleCase } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';

import { type Delivery, feeOf, UNKNOWN_ADDRESS } from '../delivery';

export const DetailsCard = ({ delivery }: { delivery: Delivery }) => (
  <Card title="Details" gap="md">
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
