import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Rows } from '@/ui/lists/Rows';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { CriticalityBadge } from '../imaging/CriticalityBadge';
import type { RadiologyOrderRow, RadiologyResult } from '../imaging/radiologyResult';
import { OrderCard } from './OrderCard';

interface ConsultOrdersListSectionProps {
  ordersLoading: boolean;
  /** Given when the lists could not be read, or not all of them. */
  onRetry?: () => unknown;
  /** Prescriptions or laboratory orders are listed above. */
  hasOtherOrders?: boolean;
  radiologyOrders: RadiologyOrderRow[];
  radiologyResults: RadiologyResult[];
  onReviewRadResult: (result: RadiologyResult) => void;
  onQuickAcknowledgeRad: (report: RadiologyResult) => void;
  isAcknowledging: (resultId: string) => boolean;
}

/** The imaging of a consultation's orders, and what the list says when there are no orders of any kind. */
export function ConsultOrdersListSection(props: ConsultOrdersListSectionProps) {
  const { ordersLoading, hasOtherOrders, radiologyOrders: orders, radiologyResults: results } = props;
  const { onRetry, onReviewRadResult, onQuickAcknowledgeRad, isAcknowledging } = props;

  if (ordersLoading) {
    return (
      <Card>
        <Skeleton height={20} />
      </Card>
    );
  }
  const failure = onRetry && (
    <Notice
      tone="warning"
      text="Not all orders of this consultation could be read."
      button={{ label: 'Try again', onPress: () => void onRetry() }}
    />
  );
  if (!orders.length && !results.length) {
    return (
      failure ??
      (!hasOtherOrders && (
        <Card>
          <Caption center text="No prescriptions, lab orders, or radiology orders yet for this consultation." />
        </Card>
      ))
    );
  }
  return (
    <Stack gap="base">
      {failure}
      {orders.length > 0 && (
        <Section title={`Radiology orders (${orders.length})`}>
          {orders.map(({ id, title, status, centerName, accessionNumber }, place) => (
            <OrderCard
              key={id || place}
              title={`🩻 ${title}`}
              status={status}
              lines={[dots(centerName, accessionNumber && `Acc ${accessionNumber}`)]}
            />
          ))}
        </Section>
      )}
      {results.length > 0 && (
        <Section title={`Radiology results (${results.length})`}>
          <Rows>
            {results.map((result, place) => (
              <ResultCard
                key={result.id || place}
                result={result}
                isAcknowledging={isAcknowledging(result.id)}
                onReview={() => onReviewRadResult(result)}
                onAcknowledge={() => onQuickAcknowledgeRad(result)}
              />
            ))}
          </Rows>
        </Section>
      )}
    </Stack>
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
      <CardHead title={`🩻 ${result.title}`}>
        <Row shrink>
          <CriticalityBadge result={result} />
          <StatusBadge status={result.status} />
        </Row>
      </CardHead>
      <Caption numberOfLines={3} text={gist} />
      {!!result.providerComment && <Caption tone="success" text={`Provider note: ${result.providerComment}`} />}
      <Row equal={260}>
        <Button label="Review Images & Acknowledge" variant="outline" size="sm" onPress={onReview} />
        {!!result.id && !result.acknowledgedAt && (
          <Button label="Quick Acknowledge" size="sm" loading={isAcknowledging} onPress={onAcknowledge} />
        )}
      </Row>
    </Card>
  );
}
