import { careHomeApi } from '@/core/api/endpoints/careHomes';
import { labelOf, titleCase } from '@/core/rules/words';
import { EmptyState } from '@/ui/EmptyState';
import { Rows } from '@/ui/lists/Rows';
import { SmallButtons } from '@/ui/lists/SmallButtons';

import { permitted } from '../permitted';
import { useTaskEnds } from '../resident/useTaskEnds';
import { StatusCard } from '../StatusCard';
import { loadResidentPlan } from './carePlan';
import type { ResidentResource } from './carePlanResource';
import { usePlan } from './usePlan';
import { PlanFrame } from './PlanFrame';

const TONES = { completed: 'success', skipped: 'danger' } as const;

export function ResidentPlan({ resource }: { resource: ResidentResource }) {
  const { careHomeId, residentId } = resource;
  const read = usePlan(residentId, () => loadResidentPlan(resource));
  const plan = permitted(read);
  const endsOf = useTaskEnds(resource, read.refresh, plan?.name);
  return (
    <PlanFrame
      of={read}
      plan={plan}
      subject={`care plan ${residentId}`}
      addAddendum={(content) => careHomeApi.addAddendum(careHomeId, residentId, { content })}
    >
      {plan?.tasks.length === 0 && (
        <EmptyState
          emoji="📋"
          title="No active care plans"
          description="Care-home plan tasks for this resident will appear here."
        />
      )}
      <Rows>
        {plan?.tasks.map(
          ({ id, title = 'Untitled task', description, status }) =>
            !!id && (
              <StatusCard
                key={id}
                title={title}
                caption={description}
                badge={{ label: titleCase(status), tone: labelOf(TONES, status, 'warning' as const) }}
              >
                {status !== 'completed' && status !== 'skipped' && (
                  <SmallButtons variant="outline" buttons={endsOf(id)} />
                )}
              </StatusCard>
            ),
        )}
      </Rows>
    </PlanFrame>
  );
}
