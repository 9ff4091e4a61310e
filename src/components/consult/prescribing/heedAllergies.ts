import { extractBrief } from '@/components/queue/brief/intakeBrief';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { within } from '@/core/base/within';
import { type Step, stepOn } from '@/ui/sending/step';
import { keptFor } from '@/ui/sending/useKept';

import { allergiesOf } from '../context/consultContext';
import { ehrLists } from '../history/structuredHistory';

/** Stops a prescription once over an allergy that somebody has recorded since the prescriber looked. */
export function heedAllergies(consultationId: string, seen: string[]): Step {
  const stand = (unseen: string[]) => ({
    by: consultationId,
    fault: unseen.length > 0 && `${recorded(unseen)} Nothing was sent: check the medicines, then press again.`,
  });
  // The refusal names it: the next press sends, also where the screen behind can't be read again.
  const told = keptFor(`allergies told ${consultationId}`, () => new Set<string>());
  const known = seen.map((one) => one.toLowerCase());
  return stepOn([], stand, async () => {
    const unseen = (await loadAllergies(consultationId)).filter(
      (one) => !known.includes(one.toLowerCase()) && !told.has(one),
    );
    unseen.forEach((one) => told.add(one));
    return unseen;
  });
}

const recorded = (allergies: string[]) => `The record names an allergy by now: ${allergies.join(', ')}.`;

async function loadAllergies(consultationId: string): Promise<string[]> {
  const [summary, brief] = await Promise.all([
    inTime(consultationsApi.patientSummary(consultationId)),
    inTime(doctorApi.brief(consultationId)),
  ]);
  return allergiesOf(undefined, extractBrief(brief), ehrLists(summary).ehrAllergies);
}

/** News are rare: on a weak line the prescription doesn't wait for them. */
const inTime = (answer: Promise<unknown>) =>
  within(3_000, answer, () => new Error('No answer came in time.')).catch(() => undefined);
