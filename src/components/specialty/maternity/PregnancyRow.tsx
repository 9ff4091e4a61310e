import type { ReactNode } from 'react';

import { Caption } from '@/ui/Caption';
import { Marks } from '@/ui/Marks';
import { StatusBadge } from '@/ui/StatusBadge';

import { BoardCard } from '../board/BoardCard';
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
