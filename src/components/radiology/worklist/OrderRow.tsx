import { router } from 'expo-router';

import { formatDateTime } from '@/core/rules/time';
import { dots, firstStr, inWords } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Remarks } from '@/ui/Remarks';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import { orderHref, type RadiologyOrder } from '../order/radiologyOrder';

export function OrderRow({ order }: { order: RadiologyOrder }) {
  const { id, priority, studies, accessionNumber, workflowStage, paymentStatus, scheduledAt } = order;
  const modalities = new Set(studies.map(({ modality }) => modality?.toUpperCase()));
  return (
    <Card gap="xs" onPress={id ? () => router.push(orderHref(id)) : undefined}>
      <CardHead title={firstStr(studies.map(({ name }) => name)) ?? 'No studies listed'}>
        <Row wrap gap="xs">
          {priority === 'stat' && <StatusBadge label="STAT" tone="danger" dot={false} />}
          {priority === 'urgent' && <StatusBadge label="Urgent" tone="warning" dot={false} />}
          <StatusBadge status={order.status || 'pending'} />
        </Row>
      </CardHead>
      <AgeCaption
        text={dots(
          order.patientName ?? 'Patient',
          ...modalities,
          order.orderNumber,
          accessionNumber && `ACC ${accessionNumber}`,
        )}
        since={order.createdAt}
      />
      <Remarks
        of={[
          order.status === 'scheduled' &&
            !!scheduledAt && { text: `Scan at ${formatDateTime(scheduledAt)}`, tone: 'primary' },
          workflowStage && { text: `Stage: ${workflowStage}`, tone: 'primary' },
          paymentStatus && `Pay: ${inWords(paymentStatus)}`,
        ]}
      />
    </Card>
  );
}
