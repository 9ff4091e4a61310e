import { titleCase } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { PriorityBadge } from '../PriorityBadge';
import type { CentralInpatientReviewRequest } from './reviewRequest';

export const ReviewCard = ({ review }: { review: CentralInpatientReviewRequest }) => (
  <Card title="🌐 Quenmara Central Tele-Review">
    <Row wrap>
      <PriorityBadge priority={review.urgency} />
      <StatusBadge
        label={review.isCompleted ? 'Completed' : titleCase(review.endedAs) || 'Awaiting Central'}
        tone={review.isCompleted ? 'success' : review.endedAs ? 'danger' : 'warning'}
      />
    </Row>
    <AgeCaption text={`Requested by ${review.requestedBy}`} since={review.at} />
    <Text>Reason: {review.reason}</Text>
    {!!review.clinicalSummary && <Text muted>Summary: {review.clinicalSummary}</Text>}
    {review.isCompleted ? (
      <Notice tone="success" text={`✓ Specialist Recommendations (${review.claimedBy}):`}>
        {!!review.recommendations && <Text>{review.recommendations}</Text>}
        {!!review.findings && <Text muted>Assessment: {review.findings}</Text>}
      </Notice>
    ) : (
      !review.endedAs && <Notice tone="warning" text="⏳ Awaiting review from Quenmara Central on-call doctors." />
    )}
  </Card>
);
