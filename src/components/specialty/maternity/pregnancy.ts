import { fieldsOf, isRecord, listOf, type Loose } from '@/core/base/readers';
import { countOf, figureOf, recordsOf, rowsOf, timeOf } from '@/core/rules/answers';
import { formatDate } from '@/core/rules/time';
import { dots, firstStr, titleCase, toDisplayText } from '@/core/rules/words';

import { whoIs } from '../board/references';

/** A pregnancy on the antenatal register. */
export interface PregnancyRecord {
  /** What tells it from others in a list; nothing when it has no id of any kind. */
  id?: string;
  /** The server takes its ids in one order for a contact and in another for the chart. */
  contactsId?: string;
  chartId?: string;
  patientId?: string;
  name: string;
  gestationalAge?: string;
  nextContact?: { text: string; isOverdue: boolean };
  isHighRisk: boolean;
  riskFactors: string[];
  needsAspirin: boolean;
  nextContactNumber: number;
  status?: string;
  gravida?: string;
  parity?: string;
  dueAt?: number;
  /** Only the full record has them. */
  contacts?: { number: string; recordedAt?: number; findings: string }[];
  addendums: Loose[];
}

export const readPregnancy = (record: Loose): PregnancyRecord => ({
  id: firstStr(record.episodeId, record.labourId, record.contactId, record.pregnancyId, record.id, record.patientId),
  contactsId: firstStr(record.episodeId, record.id, record.pregnancyId),
  chartId: firstStr(record.episodeId, record.pregnancyId, record.id),
  patientId: firstStr(record.patientId),
  name: womanOf(record),
  gestationalAge: gestationalAgeLabel(record),
  nextContact: ancContactLine(record),
  isHighRisk: firstStr(record.riskLevel)?.toLowerCase() === 'high',
  riskFactors: listOf(record.riskFactors).map(titleCase).filter(Boolean),
  needsAspirin: !!record.aspirinProphylaxisIndicated,
  nextContactNumber: Math.min(20, Math.max(1, countOf(record.contactsRecorded ?? record.contactCount) + 1)),
  status: firstStr(record.status),
  gravida: firstStr(record.gravida),
  parity: firstStr(record.parity),
  dueAt: timeOf(record.eddDate),
  contacts: Array.isArray(record.ancContacts) ? rowsOf(record.ancContacts, readContact) : undefined,
  addendums: recordsOf(record.addendums),
});

export const womanOf = (row: Loose): string =>
  whoIs(firstStr(row.patientName, row.motherName, row.womanName), row.patientId, row.motherPatientId);

function gestationalAgeLabel({ gestationalAge, gestationalAgeAtRegistration }: Loose): string | undefined {
  const atBooking = weeksAndDays(gestationalAgeAtRegistration);
  return weeksAndDays(gestationalAge) ?? (atBooking && `${atBooking} at registration`);
}

function weeksAndDays(age: unknown): string | undefined {
  const { weeks, days } = fieldsOf(age);
  return figureOf(weeks) === undefined ? undefined : `GA ${weeks}w ${firstStr(days) ?? 0}d`;
}

function ancContactLine(record: Loose): PregnancyRecord['nextContact'] {
  const next = fieldsOf(record.nextContact);
  const missed = fieldsOf(record.overdueContact);
  const line = ({ contactNumber, expectedBy }: Loose, due: string) =>
    `Contact ${firstStr(contactNumber) ?? '?'} ${due} ${formatDate(expectedBy)}`;
  if (next.expectedBy) return { text: line(next, 'due'), isOverdue: !!next.overdue };
  return missed.expectedBy ? { text: line(missed, 'was due'), isOverdue: true } : undefined;
}

const readContact = (contact: Loose, place: number) => ({
  number: firstStr(contact.contactNumber) ?? String(place + 1),
  recordedAt: timeOf(contact.recordedAt, contact.createdAt),
  findings: findingsLine(contact.findings),
});

/** What the contact form records, in words; findings of any other shape are shown whole, as they came. */
function findingsLine(findings: unknown): string {
  const { systolicBP, diastolicBP, weightKg, fetalHeartRate, fundalHeightCm, notes, ...others } = fieldsOf(findings);
  if (!isRecord(findings) || Object.keys(others).length) return toDisplayText(findings);
  const [upper, lower, weight, heart, height] = [systolicBP, diastolicBP, weightKg, fetalHeartRate, fundalHeightCm].map(
    toDisplayText,
  );
  return dots(
    (upper || lower) && `BP ${upper || '—'}/${lower || '—'}`,
    weight && `Weight ${weight} kg`,
    heart && `Fetal HR ${heart} bpm`,
    height && `Fundal Ht ${height} cm`,
    toDisplayText(notes),
  );
}

export const needsAttention = ({ nextContact, isHighRisk }: PregnancyRecord) => isHighRisk || !!nextContact?.isOverdue;

/** Those registered on this screen first, each once, as the server last had it: the next contact's number comes from there. */
export function withRegistered(registered: PregnancyRecord[], listed: PregnancyRecord[]): PregnancyRecord[] {
  const first = registered.map((own) => listed.find(({ id }) => id && id === own.id) ?? own);
  return [...new Set([...first, ...listed])];
}
