import { router } from 'expo-router';

import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { PriorityBadge } from '../PriorityBadge';
import type { CentralInpatientReviewRequest } from '../tele-review/reviewRequest';

export function CentralReviewRow({ request }: { request: CentralInpatientReviewRequest }) {
  const { admissionId, requestId, facilityId, patientName, facilityName, wardName, bedNumber, urgency } = request;
  const isStat = urgency === 'stat';
  const place = bedNumber ? `${wardName} Bed ${bedNumber}` : wardName;
  const open = (id: string) =>
    router.push({
      pathname: '/admission/[id]',
      params: { id, name: patientName, hospitalId: facilityId, facilityId, reviewId: requestId },
    });
  return (
    <Card gap="sm" tone={isStat ? 'danger' : 'info'} onPress={admissionId ? () => open(admissionId) : undefined}>
      <Row gap="md">
        <Avatar name={patientName} tone={isStat ? 'primary' : 'secondary'} />
        <Stack grow>
          <CardHead title={patientName}>
            <PriorityBadge priority={urgency} />
          </CardHead>
        </Stack>
      </Row>
      <Caption tone="info" text={`🏥 ${dots(facilityName, place)}`} />
      <Text>{request.reason}</Text>
      <AgeCaption since={request.at} />
    </Card>
  );
}
