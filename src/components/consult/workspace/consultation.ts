import { bandOfRow, DONE_QUEUE_STATUSES } from '@/components/queue/queueRow';
import { soapSections } from '@/components/queue/visit/timeline';
import { fieldsOf, isRecord, listOf, type Loose } from '@/core/base/readers';
import { timeOf } from '@/core/rules/answers';
import { diagnosisOf } from '@/core/rules/clinical/diagnosis';
import { ageInWords, patientGender } from '@/core/rules/identity/patient';
import { finiteNumber } from '@/core/rules/numbers';
import type { TriageBand } from '@/core/rules/queue/triageBand';
import { firstStr } from '@/core/rules/words';

const CONSULT_DONE_STATUSES = DONE_QUEUE_STATUSES;

export interface ConsultationRecord {
  /** As the server wrote it. */
  status: string;
  isRunning: boolean;
  isDone: boolean;
  /** Diagnosis and notes can't be changed any more: only addenda follow. */
  isLocked: boolean;
  /** Who holds it; nobody while it is unclaimed. */
  doctorId?: string;
  type?: string;
  facilityId?: string;
  /** In epoch milliseconds. */
  startedAt?: number;
  endedAt?: number;
  /** Absent while nobody has triaged the patient. */
  triageBand?: TriageBand;
  patientOnline: boolean;
  labResultReady: boolean;
  walkInCode?: string;
  /** Of the chat with the patient. */
  channelStatus?: string;
  patientId?: string;
  patientName?: string;
  age?: string;
  gender?: string;
  complaint?: string;
  nurseIntakeComplete: boolean;
  hxIntakeComplete: boolean;
  vitals?: Loose;
  diagnosis: string;
  note: string;
  prescriptionId?: string;
  hasLabOrders: boolean;
  /** The whole answer, for the order sheets, the timeline and the context rules, which have readers of their own. */
  raw: Loose;
}

export function readConsultation(answer: unknown): ConsultationRecord {
  const raw = fieldsOf(answer);
  const status = firstStr(raw.status) ?? 'active';
  const triageCategory = firstStr(raw.triageCategory);
  const esiLevel = finiteNumber(raw.esiLevel) ?? undefined;
  const isDone = CONSULT_DONE_STATUSES.includes(status.toLowerCase());
  return {
    status,
    isRunning: status.toLowerCase() === 'in_progress',
    isDone,
    isLocked: isDone || raw.locked === true,
    doctorId: firstStr(raw.doctorId),
    type: firstStr(raw.type),
    facilityId: firstStr(raw.facilityId),
    startedAt: timeOf(raw.startedAt),
    endedAt: timeOf(raw.endedAt),
    triageBand: triageCategory || esiLevel ? bandOfRow({ triageCategory, esiLevel }) : undefined,
    patientOnline: raw.patientOnline !== false,
    labResultReady: raw.labResultReady === true,
    walkInCode: firstStr(raw.walkInCode),
    channelStatus: firstStr(fieldsOf(fieldsOf(raw.careChannels).clinical).status),
    patientId: firstStr(raw.patientId, raw.userId),
    patientName: firstStr(raw.patientName),
    age: ageInWords(raw, ' yrs'),
    gender: patientGender(raw),
    complaint: firstStr(raw.reason, raw.chiefComplaint, raw.symptoms),
    nurseIntakeComplete: raw.nurseIntakeComplete === true,
    hxIntakeComplete: raw.hxIntakeComplete === true,
    vitals: isRecord(raw.vitals) ? raw.vitals : undefined,
    diagnosis: diagnosisOf(raw.diagnosis),
    note: extractExistingConsultNote(raw),
    prescriptionId: firstStr(raw.prescriptionId),
    hasLabOrders: listOf(raw.labOrderIds).length > 0,
    raw,
  };
}

/** The consultation as it is once the server has taken its start. */
export const started = ({ raw }: ConsultationRecord): ConsultationRecord =>
  readConsultation({ ...raw, status: 'in_progress', startedAt: raw.startedAt || new Date().toISOString() });

/** What the note editor starts from. */
export function extractExistingConsultNote(consult: unknown): string {
  const { notes, internalNotes, clinicalSummary, soapNote } = fieldsOf(consult);
  const soap = soapSections(soapNote).map((section) => section.join('\n'));
  return firstStr(notes, internalNotes, clinicalSummary, soap.join('\n\n')) ?? '';
}
