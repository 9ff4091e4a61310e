import { AgeCaption } from '@/ui/AgeCaption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { CardTitle } from '../CardTitle';
import { priorityTone } from '../priorities';
import type { CentralInpatientReviewRequest } from './reviewRequest';

export const ReviewsCard = ({ reviews }: { reviews: CentralInpatientReviewRequest[] }) => (
  <Card gap="xl">
    {reviews.map((review, place) => (
      <Review key={place} review={review} />
    ))}
  </Card>
);

const Review = ({ review }: { review: CentralInpatientReviewRequest }) => (
  <Stack gap="sm">
    <CardTitle>🌐 Quenmara Central Tele-Review</CardTitle>
    <Row wrap>
      <StatusBadge label={review.urgency.toUpperCase()} tone={priorityTone(review.urgency)} dot={false} />
      <StatusBadge
        label={review.isCompleted ? 'Completed' : 'Awaiting Central'}
        tone={review.isCompleted ? 'success' : 'warning'}
      />
    </Row>
    <AgeCaption text={`Requested by ${review.requestedBy}`} since={review.at} />
    <Text>Reason: {review.reason}</Text>
    {!!review.clinicalSummary && <Text muted>Summary: {review.clinicalSummary}</Text>}
    {review.isCompleted && review.recommendations ? (
      <Notice tone="success" text={`✓ Specialist Recommendations (${review.claimedBy}):`}>
        <Text>{review.recommendations}</Text>
        {!!review.findings && <Text muted>Assessment: {review.findings}</Text>}
      </Notice>
    ) : (
      <Notice tone="warning" text="⏳ Awaiting review from Quenmara Central on-call doctors." />
    )}
  </Stack>
);
