import { practiceApi } from '@/core/api/endpoints/practice';
import { fieldsOf, isRecord, text, type Loose } from '@/core/base/readers';
import { countOf, recordsOf, rowsOf, timeOf } from '@/core/rules/answers';
import { naira } from '@/core/rules/money';
import { personName } from '@/core/rules/names';
import { finiteNumber } from '@/core/rules/numbers';
import { formatDate, formatDateTime } from '@/core/rules/time';
import { dots, firstStr, plural, titleCase } from '@/core/rules/words';

/** Whose folder it is, and in which practice. */
export interface FolderScope {
  practiceId: string;
  patientId: string;
}

export type PracticeFolder = NonNullable<Awaited<ReturnType<typeof loadFolder>>>;
export type FolderTimelineEntry = PracticeFolder['timeline'][number];
export type PracticeResult = Awaited<ReturnType<typeof loadOutstandingResults>>[number];

export async function loadFolder({ practiceId, patientId }: FolderScope) {
  const folder = await practiceApi.folder(practiceId, patientId);
  if (!isRecord(folder)) return null;
  const [membership, scope] = [fieldsOf(folder.membership), fieldsOf(folder.scope)];
  return {
    patient: readPatient(fieldsOf(folder.patient)),
    membership: { status: text(membership.status), since: formatDateTime(membership.joinedAt) },
    scope: { recordScope: text(scope.recordScope), badge: text(scope.badge), walled: scope.walled === true },
    timeline: rowsOf(folder.timeline, ({ type, id, title, summary, at }) => ({
      type: text(type),
      id: firstStr(id),
      title: firstStr(title, titleCase(type)),
      summary: firstStr(summary),
      at: timeOf(at),
    })),
    consults: rowsOf(folder.consults, readConsult),
    prescriptions: rowsOf(folder.prescriptions, (prescription) => ({
      id: firstStr(prescription.prescriptionId, prescription.id),
      consultationId: text(prescription.consultationId),
      title: plural(countOf(prescription.medicationCount), 'medication'),
      date: formatDateTime(prescription.createdAt) || '—',
      status: text(prescription.workflowStatus, prescription.status),
    })),
    orders: rowsOf(folder.orders, ({ testCount, createdAt, status }) => ({
      title: `Lab request · ${plural(countOf(testCount), 'test')}`,
      date: formatDateTime(createdAt) || '—',
      status: text(status),
    })),
    addendums: recordsOf(folder.addendums),
  };
}

const readPatient = ({ firstName, lastName, age, gender, phone, dateOfBirth, ninLast4, email, mrn }: Loose) => ({
  name: personName(firstName, lastName) || 'Patient',
  demographics: dots(firstStr(age) && `${firstStr(age)}y`, titleCase(gender)) || 'No demographics recorded',
  phone: firstStr(phone),
  dateOfBirth: formatDate(dateOfBirth),
  nin: firstStr(ninLast4) && `••••${firstStr(ninLast4)}`,
  email: text(email),
  mrn: firstStr(mrn),
});

const readConsult = ({ consultationId, type, diagnosis, chiefComplaint, createdAt, servicePrice, status }: Loose) => ({
  id: firstStr(consultationId),
  title: titleCase(type) || 'Consultation',
  subtitle: firstStr(diagnosis, chiefComplaint),
  date: dots(formatDateTime(createdAt), finiteNumber(servicePrice) !== null && naira(servicePrice)),
  status: text(status),
});

/** Released to the practice, and not yet signed off. */
export const loadOutstandingResults = async ({ practiceId, patientId }: FolderScope) =>
  recordsOf(await practiceApi.results(practiceId, patientId))
    .filter(({ acknowledged }) => acknowledged !== true)
    .map(({ resultId, testName, releasedAt, addedAt, criticalFlag, abnormal }) => ({
      id: firstStr(resultId) ?? '',
      testName: firstStr(testName) ?? 'Result',
      releasedAt: timeOf(releasedAt),
      addedAt: timeOf(addedAt),
      isCritical: Boolean(criticalFlag),
      isAbnormal: Boolean(abnormal),
    }));
