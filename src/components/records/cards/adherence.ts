import { medicationReminderApi } from '@/core/api/endpoints/medicationReminders';
import { fieldsOf, isRecord, listOf } from '@/core/base/readers';
import { countOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

/** How many of the doses that the patient was reminded of were taken. Rates are in percent. */
export type PatientAdherence = NonNullable<Awaited<ReturnType<typeof loadAdherence>>>;

/** Nothing for a patient who gets no reminders. */
export async function loadAdherence(patientId: string) {
  const answer = await medicationReminderApi.patientAdherence(patientId);
  if (!isRecord(answer)) return null;
  return {
    overallAdherence: countOf(answer.overallAdherence),
    totalTaken: countOf(answer.totalTaken),
    totalMissed: countOf(answer.totalMissed),
    bestStreak: countOf(answer.bestStreak),
    medications: listOf(answer.medications)
      .map(fieldsOf)
      .map(({ name, adherenceRate, taken, missed }) => ({
        name: firstStr(name) ?? 'Medication',
        adherenceRate: countOf(adherenceRate),
        taken: countOf(taken),
        missed: countOf(missed),
      })),
  };
}

/** Judged before rounding: 79.5 reads "80%" and is still a warning. */
export const adherenceTone = (score: number) => (score >= 80 ? 'success' : score >= 50 ? 'warning' : 'danger');
