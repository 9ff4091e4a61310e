import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { text } from '@/core/base/readers';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

export const ROSTER_INTERVAL_MS = 120_000;

/** Somebody in the person's care, on a ward or in a home. */
export interface RosterRow {
  /** Empty for a row that can't be charted against. */
  residentId: string;
  name: string;
  room?: string;
}

export const loadRoster = async (): Promise<RosterRow[]> =>
  rowsOf(await inpatientApi.myPatients(), (row) => ({
    residentId: wordOf(row.residentId, row.patientId),
    name: text(row.patientName) ?? 'Resident',
    room: firstStr(row.ward)?.replace(/^room\s+/i, ''),
  }));
