/*
 * Shows one request for a central inpatient review as a card, coloured by urgency, that leads to
 * the patient's admission. The card can be pressed only when the request carries an admissionId.
 */
import { router } from 'expo-router';

import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Avatar } from '@/ui/Avatar';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { priorityTone } from '../priorities';
import type { CentralInpatientReviewRequest } from '../tele-review/reviewRequest';

export function CentralReviewRow({ request }: { request: CentralInpatientReviewRequest }) {
  const { admissionId, requestId, facilityId, patientName, facilityName, wardName, bedNumber, urgency } = request;
  const isStat = urgency === 'stat';
  // Takes the id as an argument because admissionId may be absent. The request's facility is
  // passed as both hospitalId and facilityId, and its own id as reviewId.
  const open = (id: string) =>
    router.push({
      pathname: '/admission/[id]',
      params: { id, name: patientName, hospitalId: facilityId, facilityId, reviewId: requestId },
    });
  // Without a bed number the place line names the ward alone instead of an empty bed.
  return (
    <Card gap="sm" tone={isStat ? 'danger' : 'info'} onPress={admissionId ? () => open(admissionId) : undefined}>
      <Row gap="md">
        <Avatar name={patientName} tone={isStat ? 'primary' : 'secondary'} />
        <Text strong grow>
          {patientName}
        </Text>
        <StatusBadge label={urgency.toUpperCase()} tone={priorityTone(urgency)} dot={false} />
      </Row>
      <Text variant="caption" tone="info">
        🏥 {dots(facilityName, bedNumber ? `${wardName} Bed ${bedNumber}` : wardName)}
      </Text>
      <Text>{request.reason}</Text>
      <AgeCaption since={request.at} />
    </Card>
  );
}
