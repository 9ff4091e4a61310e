import type { HospitalCarePlanViewState } from '@/core/rules/ward/hospitalCarePlan';
import { Caption } from '@/ui/Caption';

export type Remarks = Partial<Record<HospitalCarePlanViewState, string>>;

/** A line on how far a list can be relied on, in the states that have one. */
export const StateRemark = ({ state, remarks }: { state: HospitalCarePlanViewState; remarks: Remarks }) => (
  <Caption text={remarks[state]} tone={state === 'unavailable' || state === 'stale-error' ? 'danger' : undefined} />
);
