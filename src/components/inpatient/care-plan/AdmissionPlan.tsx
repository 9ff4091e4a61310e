import { inpatientApi } from '@/core/api/endpoints/inpatient';

import { CareNotes } from './CareNotes';
import type { AdmissionResource } from './carePlanResource';
import { PlanFrame } from './PlanFrame';
import { TaskBoard } from './TaskBoard';
import { useAdmissionPlan } from './useAdmissionPlan';

export function AdmissionPlan({ resource }: { resource: AdmissionResource }) {
  const { hospitalId, admissionId } = resource;
  const board = useAdmissionPlan(resource);
  return (
    <PlanFrame
      of={board.read}
      reload={board.reload}
      plan={board.plan}
      subject={`care plan ${admissionId}`}
      addAddendum={(content) =>
        inpatientApi.addAddendum(hospitalId, admissionId, { content, noteType: 'care_plan_addendum' })
      }
      notes={<CareNotes resource={resource} board={board} />}
    >
      <TaskBoard board={board} />
    </PlanFrame>
  );
}
