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

export const isWithheld = ({ status }: MedicationAdministration): boolean => status === 'withheld';

export const ALREADY_GIVEN = 'The medication record shows that this dose has been given.';
