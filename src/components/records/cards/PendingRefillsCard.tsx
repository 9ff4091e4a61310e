import { PendingRefillItemCard, type RefillActions } from '@/components/queue/refills/PendingRefillItemCard';
import {
  resolveRefillConsultationId,
  type PrescriptionOfVisit,
  type RefillRequest,
} from '@/components/queue/refills/refills';
import { Card } from '@/ui/Card';
import { Rows } from '@/ui/lists/Rows';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { spacing } from '@/ui/tokens';

interface PendingRefillsCardProps extends RefillActions {
  title?: string;
  requests: readonly RefillRequest[];
  /** They know the visit behind a request that doesn't name it. */
  prescriptions?: readonly PrescriptionOfVisit[];
  showPatient?: boolean;
}

/** Nothing is drawn while no request waits. */
export function PendingRefillsCard(props: PendingRefillsCardProps) {
  const { title = 'Pending Refill Requests', requests, prescriptions, ...item } = props;
  if (!requests.length) return null;
  return (
    <Card tone="warning" padding={spacing.md} gap="md">
      <Row between wrap>
        <Text variant="bodyMedium" strong tone="warning" role="heading" aria-level={2}>
          {title}
        </Text>
        <StatusBadge label={`${requests.length} pending`} tone="warning" dot={false} />
      </Row>
      <Rows>
        {requests.map((request, place) => (
          <PendingRefillItemCard
            key={request.id || place}
            request={request}
            consultationId={resolveRefillConsultationId(request, prescriptions)}
            {...item}
          />
        ))}
      </Rows>
    </Card>
  );
}
