import { openDelivery } from '@/components/shared/openDelivery';
import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { useLoad } from '@/core/data/useLoad';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { loadParcel, type Parcel, parcelOf, readParcel } from '../parcel';

interface ParcelCardProps {
  prescription: Prescription;
  /** The delivery is read again whenever the prescription was. */
  readAt: number | null;
  /** The dispensing site, where that is who looks. */
  siteId: string;
}

export function ParcelCard({ prescription: rx, readAt, siteId }: ParcelCardProps) {
  const job = useLoad(String(readAt), () => findParcel(rx, siteId).catch(() => null), { on: 'open', keep: true });
  const parcel = parcelOf(rx, job.data);
  if (!parcel) return null;
  const { deliveryId, status, rider, courierOrderNo, otpVerified, deliveredAt } = parcel;
  return (
    <Card gap="sm">
      <CardHead title="🛵 Delivery & Proof" isHeading>
        {!!status && <StatusBadge status={status} />}
      </CardHead>
      {!!rider && <Text variant="label" muted>{`Rider: ${rider}`}</Text>}
      {!!courierOrderNo && <Text variant="label" muted>{`Fez Courier #${courierOrderNo}`}</Text>}
      {otpVerified && (
        <Text variant="label" tone="success">
          ✓ Patient delivery OTP verified
        </Text>
      )}
      {!!deliveredAt && <Text variant="label" muted>{`Delivered ${deliveredAt}`}</Text>}
      {!!deliveryId && (
        <Button label="Track Delivery & Proof" variant="outline" size="sm" onPress={() => openDelivery(deliveryId)} />
      )}
    </Card>
  );
}

async function findParcel(rx: Prescription, siteId: string): Promise<Parcel | null> {
  if (rx.deliveryId) return readParcel(await deliveryApi.get(rx.deliveryId));
  const hasLeft = /^(out_for_delivery|delivered)$/i.test(rx.workflowStatus ?? '');
  if (!siteId || !(rx.isToBeDelivered || rx.deliveryStatus || hasLeft)) return null;
  return loadParcel(siteId, rx.id);
}
