import { formatDateTime, timeAgo } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Marks } from '@/ui/Marks';
import { Row } from '@/ui/Row';
import { useNow } from '@/ui/useNow';

import { type Delivery, courierOf } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';

export function CompletedCard({ delivery }: { delivery: Delivery }) {
  const { proof, patientName, deliveredAt, createdAt } = delivery;
  const now = useNow(60_000);
  const more = (
    <>
      <Marks
        marks={[
          [proof.otpVerified && '✓ OTP Verified', 'success'],
          [!!proof.photoUrl && '📷 Proof Photo', 'info'],
          [!!proof.signature && '✍ Signed', 'neutral'],
          [courierOf(delivery), 'info'],
        ]}
      />
      <Row wrap between>
        <Caption text={formatDateTime(proof.confirmedAt ?? deliveredAt) || timeAgo(createdAt, now)} />
        <Caption tone="primary" text="View Proof ›" />
      </Row>
    </>
  );
  return <DeliveryCard delivery={delivery} title={patientName} more={more} />;
}
