import type { TriagePriority } from '@/components/consult/history/nurseHx';
import type { WalkInCreateRequest, VisitFacts } from '@/core/api/endpoints/intakeRoutes';
import { readNumber, valueOf } from '@/core/rules/typed';
import { compact } from '@/ui/useFields';

/** What is asked of somebody who has just come in. */
export interface Arrival {
  name: string;
  phone: string;
  age: string;
  gender: string;
  complaint: string;
  triage: TriagePriority;
}

export const NO_ARRIVAL: Arrival = { name: '', phone: '', age: '', gender: '', complaint: '', triage: 'routine' };

export const visitFacts = ({ age, gender, complaint, triage }: Arrival): VisitFacts => ({
  ...compact({ age: valueOf(readNumber(age, { comma: 'decimal' })), gender, chiefComplaint: complaint }),
  triageCategory: triage,
});

export const walkInRequest = (arrival: Arrival): WalkInCreateRequest => ({
  patientName: arrival.name.trim(),
  ...compact({ phone: arrival.phone }),
  ...visitFacts(arrival),
  startAiIntake: true,
});
