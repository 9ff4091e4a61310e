/** What a record is called where it has no name. */
import { firstStr } from '@/core/rules/words';

/** The end of an id, by which staff can tell two records apart. */
export const tailOf = (id: string): string => id.slice(-6).toUpperCase();

/** None of an id that is too short to mean anything. */
export function shortReference(id: string): string | undefined {
  const signs = id.replace(/[^A-Za-z0-9]/g, '');
  return signs.length >= 4 ? tailOf(signs) : undefined;
}

export function whoIs(name: string | undefined, ...patientIds: unknown[]): string {
  const patientId = firstStr(...patientIds);
  return name ?? (patientId ? `Patient ${tailOf(patientId)}` : 'Patient');
}
