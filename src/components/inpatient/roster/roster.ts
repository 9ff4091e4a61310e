import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { text, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { dots, firstStr } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

import { readReviewRequest } from '../tele-review/reviewRequest';

export type InpatientRosterEntry = ReturnType<typeof readRosterEntry>;

export const WARD_POLL_MS = 30_000;

/** `isList` is off for an answer of another form, which has no rows and can't be counted. */
export async function loadRoster(status: string) {
  const answer = await inpatientApi.myPatients({ status });
  return { isList: Array.isArray(answer), rows: rowsOf(answer, readRosterEntry) };
}

export const loadReviewQueue = async () => rowsOf(await inpatientApi.centralReviewQueue(), readReviewRequest);

function readRosterEntry(entry: Loose, place: number) {
  const isResident = entry.kind === 'resident';
  return {
    id: firstStr(entry.admissionId, entry.residentId, entry.patientId) ?? `row-${place}`,
    admissionId: firstStr(entry.admissionId),
    residentId: isResident ? firstStr(entry.residentId) : undefined,
    name: firstStr(entry.patientName) ?? 'Patient',
    location: dots(firstStr(entry.ward), firstStr(entry.bed)) || (isResident ? 'Care home' : 'Ward'),
    primaryDiagnosis: firstStr(entry.primaryDiagnosis),
    codeStatus: text(entry.codeStatus),
    latestVitalAt: timeOf(entry.latestVitalAt),
    mine: entry.mine === true,
  };
}

export const rosterStats = (rows: readonly { mine: boolean }[] | undefined, { accessDenied = false } = {}) =>
  accessDenied || !rows
    ? { mine: '—', onUnit: '—' }
    : { mine: rows.filter(({ mine }) => mine).length, onUnit: rows.length };

/** Whoever is not for full resuscitation stands out in the list. */
export function codeStatusTone(codeStatus: string): StatusTone {
  if (/dnr|dni|do[ _-]not|comfort/i.test(codeStatus)) return 'danger';
  return /limited|partial/i.test(codeStatus) ? 'warning' : 'neutral';
}
