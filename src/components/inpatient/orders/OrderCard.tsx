import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import { EntryCard } from '../admission/EntryCard';
import { type LabWork, specimenWords } from './labWork';
import type { InpatientOrder } from './orders';

export const OrderCard = ({ order, onOpen }: { order: InpatientOrder; onOpen: (id: string) => void }) => (
  <EntryCard title={order.description} detail={order.detail} entry={order}>
    {order.lab && <Specimen lab={order.lab} onOpen={() => onOpen(order.id)} />}
  </EntryCard>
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
