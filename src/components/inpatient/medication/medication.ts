import { listOf, text, type Loose } from '@/core/base/readers';
import { formatDateTime } from '@/core/rules/time';
import { firstStr } from '@/core/rules/words';

export type MedicationAdministration = ReturnType<typeof readMedication>;

export const readMedication = (entry: Loose) => ({
  administrationId: firstStr(entry.administrationId) ?? '',
  drugName: text(entry.drugName),
  dosage: firstStr(entry.dosage),
  route: text(entry.route),
  frequency: text(entry.frequency),
  scheduledTimes: listOf(entry.scheduledTimes).flatMap((time) => text(time) ?? []),
  status: text(entry.status)?.toLowerCase() ?? 'scheduled',
});

/** By the ward's clock, not the server's. */
export const localTime = (time: string): string => formatDateTime(time) || time;

export const isGiven = ({ status }: MedicationAdministration): boolean => status === 'administered';

/** The patient, a colleague or the doctor has said no to it, in the words that wards and their servers use. */
const STOPPED = /^(withheld|refused|(on[ _-]?)?hold|held|paused|suspended|discontinued|stopped|cancell?ed)$/;
export const isStopped = ({ status }: MedicationAdministration): boolean => STOPPED.test(status);

export const ALREADY_GIVEN = 'The medication record shows that this dose has been given.';
