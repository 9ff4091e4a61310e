import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { hasStatus } from '@/core/api/errors';
import { text, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { dots, firstStr } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

import { readReviewRequest } from '../tele-review/reviewRequest';

export type InpatientRosterEntry = ReturnType<typeof readRosterEntry>;

export const WARD_POLL_MS = 30_000;

/** As many as the server gives unless it is asked for more. Its own limits are multiples of that. */
const USUAL_COUNT = 50;

/**
 * The roster is the only way into a chart, so it asks for everybody. `isList` is off for an answer of another form, which
 * has no rows and can't be counted; `mayGoOn` is on for one that a limit may have ended.
 */
export async function loadRoster(status: string) {
  const answer = await inpatientApi.myPatients({ status, limit: 1000 }).catch((failure: unknown) => {
    if (hasStatus(failure, 400, 422)) return inpatientApi.myPatients({ status, limit: USUAL_COUNT });
    throw failure;
  });
  const rows = rowsOf(answer, readRosterEntry);
  return { isList: Array.isArray(answer), rows, mayGoOn: rows.length > 0 && rows.length % USUAL_COUNT === 0 };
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
