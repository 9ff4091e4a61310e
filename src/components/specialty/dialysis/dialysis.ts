import { dialysisApi } from '@/core/api/endpoints/dialysis';
import { fieldsOf, isRecord, listOf, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf } from '@/core/rules/answers';
import { firstStr, labelOf, titleCase } from '@/core/rules/words';

export interface Chair {
  id?: string;
  name?: string;
  isIsolated: boolean;
}

export async function loadChairs(facilityId: string): Promise<{ chairs: Chair[]; atRiskCount?: number }> {
  const { stations, atRiskCount } = fieldsOf(await dialysisApi.board(facilityId));
  return { chairs: rowsOf(stations, readChair), atRiskCount: figureOf(atRiskCount) };
}

function readChair(entry: Loose): Chair {
  const station = isRecord(entry.station) ? entry.station : entry;
  return { id: firstStr(station.stationId), name: firstStr(station.name), isIsolated: station.isolationRoom === true };
}

export interface DialysisSession {
  /** Empty when it has none. */
  id: string;
  name: string;
  status?: string;
  stationId?: string;
  scheduledAt?: number;
  startedAt?: number;
  minutes?: number;
  /** In words; empty where one isn't named. */
  complications: string[];
  isOutOfBalance: boolean;
}

/** Those in a chair first, then those to come, each by its time. */
export const loadSessions = async (facilityId: string): Promise<DialysisSession[]> =>
  rowsOf(await dialysisApi.sessions(facilityId), readSession).sort(
    (one, other) => rankOf(one) - rankOf(other) || (one.scheduledAt ?? 0) - (other.scheduledAt ?? 0),
  );

const rankOf = ({ status }: DialysisSession) => labelOf({ in_progress: 0, scheduled: 1 }, status, 2);

const readSession = (session: Loose): DialysisSession => ({
  id: firstStr(session.sessionId, session.id) ?? '',
  name: nameOf(session),
  status: firstStr(session.status),
  stationId: firstStr(session.stationId),
  scheduledAt: timeOf(session.scheduledAt),
  startedAt: timeOf(session.startedAt),
  minutes: figureOf(session.durationMinutes),
  complications: listOf(session.complications).map((one) => titleCase(firstStr(fieldsOf(one).code, one))),
  isOutOfBalance: session.balanceNegative === true,
});

/** Whom the server's sweep fears to lose. */
export interface AtRiskPatient {
  id: string;
  name: string;
  flags: string[];
  lastSessionAt?: number;
  /** With the urea reduction ratio, in percent, where it is known. */
  adequacyAlert?: { urr?: number };
}

export const loadAtRisk = async (facilityId: string) => rowsOf(await dialysisApi.atRisk(facilityId), readAtRisk);

const readAtRisk = (patient: Loose, place: number): AtRiskPatient => ({
  id: patientIdOf(patient) ?? `patient-${place}`,
  name: nameOf(patient),
  flags: listOf(patient.dropoutRiskFlags).flatMap((flag) => firstStr(flag) ?? []),
  lastSessionAt: timeOf(patient.lastCompletedSessionAt),
  adequacyAlert: patient.adequacyAlert ? { urr: figureOf(fieldsOf(patient.adequacyAlert).urr) } : undefined,
});

const patientIdOf = (row: Loose) => firstStr(row.dialysisPatientId, row.patientId);

function nameOf(row: Loose): string {
  const id = patientIdOf(row);
  return (
    firstStr(row.patientName, row.dialysisSessionNumber) ?? (id ? `Patient ${id.slice(0, 10)}` : 'Dialysis session')
  );
}
