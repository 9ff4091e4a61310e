import { router } from 'expo-router';

import { timeAgo } from '@/core/rules/time';
import { dots, firstStr } from '@/core/rules/words';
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
        <Text variant="bodyMedium" grow numberOfLines={2}>
          {firstStr(studies.map(({ name }) => name)) ?? 'No studies listed'}
        </Text>
        <StatusBadge status={order.status ?? 'pending'} />
      </Row>
      <Caption
        text={dots(
          order.patientName ?? 'Patient',
          ...modalities,
          order.orderNumber,
          accessionNumber && `ACC ${accessionNumber}`,
          timeAgo(order.createdAt),
        )}
      />
      <Row wrap>
        {!!workflowStage && <Text variant="caption" tone="primary">{`Stage: ${workflowStage}`}</Text>}
        {!!paymentStatus && <Caption text={`Pay: ${paymentStatus.replaceAll('_', ' ')}`} />}
      </Row>
    </Card>
  );
}
