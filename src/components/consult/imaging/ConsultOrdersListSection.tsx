import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';

import type { RadiologyOrderRow, RadiologyResult } from './radiologyResult';

interface ConsultOrdersListSectionProps {
  ordersLoading: boolean;
  /** Prescriptions or laboratory orders are listed above. */
  hasOtherOrders?: boolean;
  radiologyOrders: RadiologyOrderRow[];
  radiologyResults: RadiologyResult[];
  onReviewRadResult: (result: RadiologyResult) => void;
  /** Tells its own outcome. */
  onQuickAcknowledgeRad: (resultId: string) => Promise<unknown>;
}

/** The imaging of a consultation's orders, and what the list says when there are no orders of any kind. */
export function ConsultOrdersListSection(props: ConsultOrdersListSectionProps) {
  const { ordersLoading, hasOtherOrders, radiologyOrders: orders, radiologyResults: results } = props;
  const { onReviewRadResult, onQuickAcknowledgeRad } = props;
  const { run, busy } = useAction();

  if (ordersLoading) {
    return (
      <Card>
        <Skeleton height={20} />
      </Card>
    );
  }
  if (!orders.length && !results.length) {
    return (
      !hasOtherOrders && (
        <Card>
          <Text variant="caption" muted center>
            No prescriptions, lab orders, or radiology orders yet for this consultation.
          </Text>
        </Card>
      )
    );
  }
  return (
    <Stack gap="base">
      {orders.length > 0 && (
        <Section title={`Radiology orders (${orders.length})`}>
          {orders.map((order, place) => (
            <OrderCard key={order.id || place} order={order} />
          ))}
        </Section>
      )}
      {results.length > 0 && (
        <Section title={`Radiology results (${results.length})`}>
          {results.map((result, place) => (
            <ResultCard
              key={result.id || place}
              result={result}
              isAcknowledging={busy(result.id)}
              onReview={() => onReviewRadResult(result)}
              onAcknowledge={() => void run(result.id, () => onQuickAcknowledgeRad(result.id))}
            />
          ))}
        </Section>
      )}
    </Stack>
  );
}

const Title = ({ title, status }: { title: string; status: string }) => (
  <Row between>
    <Text variant="bodyMedium" grow>{`🩻 ${title}`}</Text>
    <StatusBadge status={status} />
  </Row>
);

function OrderCard({ order }: { order: RadiologyOrderRow }) {
  const where = dots(order.centerName, order.accessionNumber && `Acc ${order.accessionNumber}`);
  return (
    <Card gap="xs">
      <Title title={order.title} status={order.status} />
      {!!where && (
        <Text variant="caption" muted>
          {where}
        </Text>
      )}
    </Card>
  );
}

interface ResultCardProps {
  result: RadiologyResult;
  isAcknowledging: boolean;
  onReview: () => void;
  onAcknowledge: () => void;
}

function ResultCard({ result, isAcknowledging, onReview, onAcknowledge }: ResultCardProps) {
  const gist = result.impression ?? result.findings;
  return (
    <Card gap="sm">
      <Title title={result.title} status={result.status} />
      {!!gist && (
        <Text variant="caption" muted numberOfLines={3}>
          {gist}
        </Text>
      )}
      {!!result.providerComment && (
        <Text variant="caption" tone="success">{`Provider note: ${result.providerComment}`}</Text>
      )}
      <Row equal={220}>
        <Button label="Review Images & Acknowledge" variant="outline" size="sm" onPress={onReview} />
        {!!result.id && !result.acknowledgedAt && (
          <Button label="Quick Acknowledge" size="sm" loading={isAcknowledging} onPress={onAcknowledge} />
        )}
      </Row>
    </Card>
  );
}
