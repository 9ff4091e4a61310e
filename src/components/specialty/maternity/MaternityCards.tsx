import type { ReactNode } from 'react';

import { timeAgo } from '@/core/rules/time';
import { plural, titleCase } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Marks } from '@/ui/Marks';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { BoardCard } from '../board/BoardCard';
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
      {nextContact?.isOverdue ? (
        <Caption tone="warning" text={`Overdue · ${nextContact.text}`} />
      ) : (
        <Caption text={nextContact?.text} />
      )}
      <Marks marks={riskFactors.slice(0, 3).map((factor) => [factor, 'neutral'])} />
      <Caption text={riskFactors.length > 3 && `+${riskFactors.length - 3} more`} />
      <Caption tone="warning" text={pregnancy.needsAspirin && 'Aspirin prophylaxis indicated'} />
    </BoardCard>
  );
}

export function LabourCard({ labour }: { labour: BoardLabourRow }) {
  const { name, status, minutesInStage, onsetAt, openAlerts } = labour;
  const now = useNow(60_000);
  const onset = onsetAt ? `Onset ${timeAgo(onsetAt, now)}` : 'Stage timing not recorded';
  return (
    <BoardCard
      title={name}
      subtitle={minutesInStage === undefined ? onset : `${minutesInStage} min in this stage`}
      badge={<StatusBadge label={titleCase(status)} tone={status === 'second_stage' ? 'urgent' : 'info'} />}
    >
      <Caption tone="danger" text={openAlerts > 0 && plural(openAlerts, 'open chart alert')} />
    </BoardCard>
  );
}

export function OverdueContactCard({ contact: { name, timing, scheduledAt } }: { contact: PostnatalOverdueContact }) {
  return (
    <BoardCard title={name} subtitle={timing} badge={<StatusBadge status="overdue" tone="warning" />}>
      <AgeCaption of="Was due" since={scheduledAt} />
    </BoardCard>
  );
}
