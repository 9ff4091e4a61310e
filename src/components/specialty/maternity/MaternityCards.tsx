import type { ReactNode } from 'react';

import { timeAgo } from '@/core/rules/time';
import { plural, titleCase } from '@/core/rules/words';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import { BoardCard } from '../board/BoardCard';
import { Remarks } from '../board/Remarks';
import { useMinute } from '../board/useMinute';
import type { BoardLabourRow, PostnatalOverdueContact } from './maternityBoard';
import type { PregnancyRecord } from './pregnancy';

interface PregnancyRowProps {
  pregnancy: PregnancyRecord;
  onOpen: (pregnancy: PregnancyRecord) => void;
  actions?: ReactNode;
}

export function PregnancyRow({ pregnancy, onOpen, actions }: PregnancyRowProps) {
  const { nextContact, riskFactors } = pregnancy;
  return (
    <BoardCard
      title={pregnancy.name}
      subtitle={pregnancy.gestationalAge}
      badge={pregnancy.isHighRisk && <StatusBadge status="high risk" tone="danger" />}
      onPress={pregnancy.chartId ? () => onOpen(pregnancy) : undefined}
      actions={actions}
    >
      <Remarks
        of={[nextContact?.isOverdue ? { text: `Overdue · ${nextContact.text}`, tone: 'warning' } : nextContact?.text]}
      />
      {riskFactors.length > 0 && (
        <Row wrap>
          {riskFactors.slice(0, 3).map((factor, place) => (
            <StatusBadge key={place} label={factor} tone="neutral" dot={false} />
          ))}
          <Remarks of={[riskFactors.length > 3 && `+${riskFactors.length - 3} more`]} />
        </Row>
      )}
      <Remarks of={[pregnancy.needsAspirin && { text: 'Aspirin prophylaxis indicated', tone: 'warning' }]} />
    </BoardCard>
  );
}

export function LabourCard({
  labour: { name, status, minutesInStage, onsetAt, openAlerts },
}: {
  labour: BoardLabourRow;
}) {
  const now = useMinute();
  const onset = onsetAt ? `Onset ${timeAgo(onsetAt, now)}` : 'Stage timing not recorded';
  return (
    <BoardCard
      title={name}
      subtitle={minutesInStage === undefined ? onset : `${minutesInStage} min in this stage`}
      badge={<StatusBadge label={titleCase(status)} tone={status === 'second_stage' ? 'urgent' : 'info'} />}
    >
      <Remarks of={[openAlerts > 0 && { text: plural(openAlerts, 'open chart alert'), tone: 'danger' }]} />
    </BoardCard>
  );
}

export function OverdueContactCard({ contact: { name, timing, scheduledAt } }: { contact: PostnatalOverdueContact }) {
  const now = useMinute();
  return (
    <BoardCard title={name} subtitle={timing} badge={<StatusBadge status="overdue" tone="warning" />}>
      <Remarks of={[scheduledAt && `Was due ${timeAgo(scheduledAt, now)}`]} />
    </BoardCard>
  );
}
