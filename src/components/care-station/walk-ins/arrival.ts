import type { TriagePriority } from '@/components/consult/history/nurseHx';
import type { WalkInCreateRequest, VisitFacts } from '@/core/api/endpoints/intakeRoutes';
import { readNumber, UNREADABLE, valueOf, type Typed } from '@/core/rules/typed';
import { compact } from '@/ui/sending/useFields';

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

const PARTS_OF_A_YEAR = [
  { written: /^(\d+) ?(\/ ?12|m|mo|mths?|months?)$/i, inYear: 12 },
  { written: /^(\d+) ?(\/ ?52|w|wks?|weeks?)$/i, inYear: 52 },
  { written: /^(\d+) ?(\/ ?7|d|days?)$/i, inYear: 365 },
];

/** In years, as the record has it. Of an infant they are written as "6/12" or "6 months", "3/52" or "3 weeks". */
export function readAge(age: string): Typed<number> {
  const text = age.trim();
  for (const { written, inYear } of PARTS_OF_A_YEAR) {
    const [, count] = written.exec(text) ?? [];
    if (count) return Math.round((100 * Number(count)) / inYear) / 100;
  }
  return readNumber(text.replace(/ ?(y|yrs?|years?)$/i, ''), { comma: 'decimal' });
}

/** A phone's pad has the slash of "6/12", which a number pad lacks. */
export const AGE_KEYS = { keyboardType: 'phone-pad' } as const;

export const ageProblem = (age: string): string | false =>
  readAge(age) === UNREADABLE && 'Enter the age in years, or in months such as 6/12';

export const visitFacts = ({ age, gender, complaint, triage }: Arrival): VisitFacts => ({
  ...compact({ age: valueOf(readAge(age)), gender, chiefComplaint: complaint }),
  triageCategory: triage,
});

export const walkInRequest = (arrival: Arrival): WalkInCreateRequest => ({
  patientName: arrival.name.trim(),
  ...compact({ phone: arrival.phone }),
  ...visitFacts(arrival),
  startAiIntake: true,
});
