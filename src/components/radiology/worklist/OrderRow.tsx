import { router } from 'expo-router';

import { dots, firstStr, inWords } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { orderHref, type RadiologyOrder } from '../order/radiologyOrder';

export function OrderRow({ order }: { order: RadiologyOrder }) {
  const { id, priority, studies, accessionNumber, workflowStage, paymentStatus } = order;
  const modalities = new Set(studies.map(({ modality }) => modality?.toUpperCase()));
  return (
    <Card gap="xs" onPress={id ? () => router.push(orderHref(id)) : undefined}>
      <Row>
        {priority === 'stat' && (
          <Text variant="label" tone="danger" strong>
            STAT
          </Text>
        )}
        {priority === 'urgent' && (
          <Text variant="label" tone="warning">
            Urgent
          </Text>
        )}
        <Text variant="bodyMedium" strong grow numberOfLines={2}>
          {firstStr(studies.map(({ name }) => name)) ?? 'No studies listed'}
        </Text>
        <StatusBadge status={order.status ?? 'pending'} />
      </Row>
      <AgeCaption
        text={dots(
          order.patientName ?? 'Patient',
          ...modalities,
          order.orderNumber,
          accessionNumber && `ACC ${accessionNumber}`,
        )}
        since={order.createdAt}
      />
      <Row wrap>
        <Caption tone="primary" text={workflowStage && `Stage: ${workflowStage}`} />
        {!!paymentStatus && <Caption text={`Pay: ${inWords(paymentStatus)}`} />}
      </Row>
    </Card>
  );
}
