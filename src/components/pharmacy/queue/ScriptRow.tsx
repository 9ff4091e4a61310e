import { openPrescription } from '@/components/queue/links';
import { openDelivery } from '@/components/shared/openDelivery';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { timeAgo } from '@/core/rules/time';
import { dots, firstStr, inWords, plural } from '@/core/rules/words';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { type Parcel, parcelOf } from '../parcel';
import { effectivePrescriptionStatus, isAwaitingClearance, isCheckoutHeld } from '../status';

export function ScriptRow({ prescription: rx, job }: { prescription: Prescription; job?: Parcel }) {
  const patient = rx.patientName ?? 'Patient';
  const parcel = parcelOf(rx, job);
  return (
    <Card gap="md">
      <PressScale onPress={() => openPrescription(rx.id)} disabled={!rx.id}>
        <Row gap="md" align="start">
          <Stack aria-hidden>
            <Avatar name={patient} />
          </Stack>
          <Stack grow gap="xs">
            <Text variant="bodyMedium">{patient}</Text>
            <Text variant="label" muted>
              {firstStr(rx.medications.map(({ name }) => name)) ?? 'No medications listed'}
            </Text>
            <Particulars prescription={rx} />
            <Caption tone="warning" text={isAwaitingClearance(rx) && '⏳ Awaiting Onboard Pharmacist clearance'} />
            <Caption tone="danger" text={isCheckoutHeld(rx) && '💰 Confirm shelf prices before patient payment'} />
            <Row wrap>
              <StatusBadge status={effectivePrescriptionStatus(rx)} />
              {rx.isControlled && <StatusBadge label="Controlled" tone="urgent" />}
            </Row>
          </Stack>
        </Row>
      </PressScale>
      {parcel && <DeliveryStrip {...parcel} />}
    </Card>
  );
}

/** With a clock of its own: a row that no poll changes is not drawn again, and its age would stand still. */
function Particulars({ prescription: rx }: { prescription: Prescription }) {
  const now = useNow(60_000);
  return (
    <Caption
      text={dots(
        plural(rx.medications.length, 'item'),
        timeAgo(rx.createdAt, now),
        rx.claimCode && `Code: ${rx.claimCode}`,
        rx.isOtc ? 'OTC' : rx.isApproved && 'Central Approved',
      )}
    />
  );
}

const DeliveryStrip = ({ status, otpVerified, deliveryId }: Parcel) => (
  <Row wrap>
    {!!status && <StatusBadge status={status} label={`🛵 ${inWords(status)}`} dot={false} />}
    {otpVerified && <StatusBadge label="✓ OTP Verified" tone="success" dot={false} />}
    {!!deliveryId && (
      <Button
        label="Track Delivery & Proof"
        variant="outline"
        size="sm"
        fullWidth={false}
        onPress={() => openDelivery(deliveryId)}
      />
    )}
  </Row>
);
