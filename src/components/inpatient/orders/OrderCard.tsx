import { formatDateTime } from '@/core/rules/time';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { priorityLabel, priorityTone } from '../priorities';
import { type LabWork, specimenWords } from './labWork';
import type { InpatientOrder } from './orders';

export const OrderCard = ({ order, onOpen }: { order: InpatientOrder; onOpen: (id: string) => void }) => (
  <Card gap="sm">
    <Text strong>{order.description}</Text>
    {!!order.detail && <Text muted>{order.detail}</Text>}
    <Caption text={dots(formatDateTime(order.at) || 'Date unavailable', order.orderedBy)} />
    <Row wrap>
      {!!order.priority && (
        <StatusBadge label={priorityLabel(order.priority)} tone={priorityTone(order.priority)} dot={false} />
      )}
      {!!order.status && <StatusBadge status={order.status} label={titleCase(order.status)} />}
    </Row>
    {order.lab && <Specimen lab={order.lab} onOpen={() => onOpen(order.id)} />}
  </Card>
);

const SPECIMEN_TONES = { processing: 'warning', sample_collected: 'info' } as const;

const Specimen = ({ lab, onOpen }: { lab: LabWork; onOpen: () => void }) => (
  <>
    <Row wrap>
      <Caption text="Specimen Status:" />
      <StatusBadge
        label={specimenWords(lab, '📋 Awaiting Specimen', '✅ Results Ready')}
        tone={lab.isCompleted ? 'success' : labelOf(SPECIMEN_TONES, lab.specimenStatus, 'neutral' as const)}
        dot={false}
      />
    </Row>
    {lab.criticalCount > 0 && <Notice tone="danger" text={`⚠️ ${lab.criticalCount} Critical Result(s) Reported`} />}
    <Button
      label={lab.isCompleted ? '🔬 View Lab Results & Reference Ranges' : '🔬 View Investigation Details'}
      variant="outline"
      size="sm"
      onPress={onOpen}
    />
  </>
);
