import { doctorApi } from '@/core/api/endpoints/doctors';
import { queueApi } from '@/core/api/endpoints/telehealthQueue';
import { fieldsOf, listOf, present, text, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf } from '@/core/rules/answers';
import { privacyName } from '@/core/rules/names';
import { ageInWords } from '@/core/rules/identity/patient';
import { triageBandOf, type TriageBand } from '@/core/rules/queue/triageBand';
import { docId, firstStr } from '@/core/rules/words';

import { redFlagsOf } from './brief/clinicalText';

export const DONE_QUEUE_STATUSES = ['completed', 'cancelled', 'closed', 'no_show'];
export const CLOSED_QUEUE_STATUSES = [...DONE_QUEUE_STATUSES, 'unattended', 'expired'];

/** A patient in the facility's queue, or one of a doctor's own consultations. Times are epoch milliseconds. */
export type QueueRow = ReturnType<typeof readQueueRow>;

export interface QueueReadiness {
  bucket: 'lab' | 'gaps' | 'ready';
  gapCount: number;
}

export function readQueueRow(answer: unknown) {
  const row = fieldsOf(answer);
  const { patientOnline, patientPresenceLabel: presence, canClaim } = row;
  return {
    /** The consultation's: everything but re-queuing goes by it. */
    id: docId(row),
    queueId: text(row.queueId),
    patientId: firstStr(row.patientId),
    /** Where another one in the list has the same short name. */
    nameApart: undefined as string | undefined,
    patientName: firstStr(row.patientName, fieldsOf(row.patient).name, fieldsOf(row.reviewRequest).patientName),
    age: ageInWords(row),
    gender: text(row.patientGender),
    complaint: firstStr(row.reason, row.symptoms),
    doctorId: firstStr(row.doctorId),
    status: text(row.status) ?? '',
    type: firstStr(row.type),
    consultationType: text(row.consultationType),

    urgencyLevel: text(row.urgencyLevel),
    triageCategory: text(row.triageCategory),
    esiLevel: figureOf(row.esiLevel),
    priorityWeight: figureOf(row.priorityWeight),
    isFlagged: redFlagsOf(row.redFlags).length > 0 || row.hasRedFlags === true || row.isEmergency === true,
    labResultReady: row.labResultReady === true,
    returnedFromDiagnostics: row.returnedFromDiagnostics === true,

    queueJoinedAt: timeOf(row.queueJoinedAt),
    createdAt: timeOf(row.createdAt),
    scheduledAt: timeOf(row.scheduledAt),
    endedAt: timeOf(row.endedAt),
    updatedAt: timeOf(row.updatedAt),

    queueType: text(row.queueType),
    walkInCode: firstStr(row.walkInCode),
    appointmentTime: firstStr(row.appointmentTime),
    specialtyName: firstStr(row.specialtyName),
    heldReason: firstStr(row.heldReason),
    preferredDoctorId: firstStr(row.preferredDoctorId),
    originalDoctorName: firstStr(row.originalDoctorName),

    readiness: assessProQueueContext(row),
    isIntakeKnown:
      row.intakeCompleted !== undefined || row.hxIntakeComplete !== undefined || Array.isArray(row.historyGaps),
    patientOnline: typeof patientOnline === 'boolean' ? patientOnline : undefined,
    hasPresence: typeof presence === 'string' ? presence !== '' : typeof patientOnline === 'boolean',

    canClaim: typeof canClaim === 'boolean' ? canClaim : undefined,
    claimBlockedCode: text(row.claimBlockedCode),
    claimBlockedReason: text(row.claimBlockedReason),
  };
}

/** Whether the doctor will find a whole history, one with gaps, or results that have come back. */
export function assessProQueueContext(row: Loose): QueueReadiness {
  const gaps = listOf(row.historyGaps).length;
  if (row.labResultReady === true || row.returnedFromDiagnostics === true) return { bucket: 'lab', gapCount: gaps };

  const isTaken = ['intake_complete', 'awaiting_doctor'].includes(text(row.status)?.toLowerCase() ?? '');
  const isDone = isTaken || Boolean(row.intakeCompleted || row.hxIntakeComplete);
  const isInsufficient = row.insufficientHistory === true || row.contextStatus === 'insufficient';
  const missing = [fieldsOf(row.completeness).missing, row.missingInformation].map((list) => listOf(list).length);
  const gapCount = Math.max(gaps, ...missing);
  return { bucket: isDone && !gapCount && !isInsufficient ? 'ready' : 'gaps', gapCount };
}

export const fetchOwnConsultationRows = async (): Promise<QueueRow[]> =>
  rowsOf(await doctorApi.myConsultations(), readQueueRow);

export const fetchFacilityQueueRows = async (): Promise<QueueRow[]> =>
  rowsOf(fieldsOf(await queueApi.queue()).queue, readQueueEntry);

/** What a queue entry calls by the same name as a consultation. An `id` of its own would not be the consultation's. */
const SHARED_FIELDS = `queueId patientId patientName status urgencyLevel esiLevel redFlags hasRedFlags isEmergency
  priorityWeight symptoms queueType walkInCode labResultReady returnedFromDiagnostics preferredDoctorId intakeCompleted
  hxIntakeComplete completeness historyGaps insufficientHistory contextStatus missingInformation patientOnline
  heldReason appointmentTime patientPresenceLabel canClaim claimBlockedCode claimBlockedReason`.split(/\s+/);

const readQueueEntry = (entry: Loose): QueueRow =>
  readQueueRow({
    ...Object.fromEntries(SHARED_FIELDS.map((name) => [name, entry[name]])),
    consultationId: present(entry.consultationId, entry.queueId),
    doctorId: present(entry.doctorId, entry.assignedDoctorId),
    triageCategory: entry.triageBand,
    createdAt: entry.joinedAt,
    queueJoinedAt: entry.joinedAt,
    originalDoctorName: present(entry.originalDoctorName, entry.preferredDoctorName),
  });

/** In whichever letter case, unlike `statusIn`. */
export const statusIs = ({ status }: QueueRow, ...words: string[]): boolean => words.includes(status.toLowerCase());

export const isDone = (row: QueueRow): boolean => statusIs(row, ...DONE_QUEUE_STATUSES);

export const isWaiting = (row: QueueRow): boolean => !row.doctorId && !statusIs(row, ...CLOSED_QUEUE_STATUSES);

export const isClosed = (row: QueueRow): boolean => statusIs(row, ...CLOSED_QUEUE_STATUSES);

/** The consultation has neither begun nor been closed. */
export const isYetToBeSeen = (row: QueueRow): boolean =>
  !statusIs(row, ...CLOSED_QUEUE_STATUSES, 'in_progress', 'in_consultation');

export const isHeldBy = ({ doctorId }: QueueRow, userId: string | undefined): boolean =>
  !!doctorId && doctorId === userId;

export const waitingSince = (row: QueueRow): number | undefined => row.queueJoinedAt ?? row.createdAt;

export const joinTimeOf = (row: QueueRow): number | undefined => waitingSince(row) ?? row.scheduledAt;

/** Others in the room can see the queue. */
export const shownNameOf = ({ patientName, nameApart }: QueueRow): string =>
  nameApart ?? privacyName(patientName) ?? 'Walk-in patient';

/** Two who wait under one short name get as many letters of the surname as tell them apart: "Blessing Ok." and "Blessing Os." */
export function toldApart(rows: readonly QueueRow[]): QueueRow[] {
  const partsOf = ({ patientName = '' }: QueueRow) => patientName.trim().split(/\s+/);
  const surnameOf = (row: QueueRow) => partsOf(row).at(-1) ?? '';
  const surnames = new Map<string, Set<string>>();
  for (const row of rows) {
    const name = shownNameOf(row);
    surnames.set(name, (surnames.get(name) ?? new Set()).add(surnameOf(row).toLowerCase()));
  }
  return rows.map((row) => {
    const surname = surnameOf(row);
    const others = [...(surnames.get(shownNameOf(row)) ?? [])].filter((other) => other !== surname.toLowerCase());
    if (!others.length) return row;
    const isShared = (letters: string) => others.some((other) => other.startsWith(letters.toLowerCase()));
    let length = 2;
    while (length < surname.length && isShared(surname.slice(0, length))) length += 1;
    const letters = surname.slice(0, length);
    return { ...row, nameApart: `${partsOf(row)[0]} ${letters}${letters === surname ? '' : '.'}` };
  });
}

/** How acute the patient is: by the triage's word, and where that says nothing urgent by the severity index. */
export function bandOfRow({
  triageCategory,
  esiLevel = Infinity,
}: Pick<QueueRow, 'triageCategory' | 'esiLevel'>): TriageBand {
  const band = triageBandOf(triageCategory);
  if (band !== 'routine') return band;
  return esiLevel <= 2 ? 'emergency' : esiLevel === 3 ? 'urgent' : 'routine';
}
