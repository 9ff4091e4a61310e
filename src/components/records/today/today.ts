import { DONE_QUEUE_STATUSES } from '@/components/queue/queueRow';
import { doctorApi, doctorSelfApi } from '@/core/api/endpoints/doctors';
import { schedulingApi } from '@/core/api/endpoints/scheduling';
import { fieldsOf, listOf, present, text, type Loose } from '@/core/base/readers';
import { soon } from '@/core/base/within';
import { appointmentStart } from '@/core/rules/appointmentStart';
import { recordsOf, rowsOf } from '@/core/rules/answers';
import { formatDate, formatDateTime } from '@/core/rules/time';
import { docId, firstStr, titleCase } from '@/core/rules/words';

import type { RecordLine } from '../cards/RecordLines';

export type TodayAppointment = ReturnType<typeof readAppointment>;

/**
 * Without the appointments there is no day to show; the rest may be missing. That is waited for from then on: where every
 * answer is slow, none of them is late.
 */
export async function loadToday() {
  const profile = doctorSelfApi.profile().then(readAvailability, () => undefined);
  const consultations = doctorApi.myConsultations().catch(() => []);
  const appointments = await schedulingApi.appointments();
  const [isAvailable, consults] = await Promise.all([
    soon(profile).catch(() => undefined),
    soon(consultations).catch(() => []),
  ]);
  return {
    isAvailable,
    active: recordsOf(consults).filter(isUnscheduledAndOpen).map(readConsult),
    appointments: rowsOf(listOf(appointments, 'data'), readAppointment),
  };
}

function readAvailability(answer: unknown): boolean | undefined {
  const profile = fieldsOf(answer);
  const { isAcceptingConsultations, isAvailable } = fieldsOf(profile.availability);
  const said = present(isAcceptingConsultations, isAvailable, profile.isAvailable);
  return typeof said === 'boolean' ? said : undefined;
}

const isUnscheduledAndOpen = ({ status, scheduledAt }: Loose) =>
  !scheduledAt && !DONE_QUEUE_STATUSES.includes(text(status)?.toLowerCase() ?? '');

const readConsult = (consult: Loose): RecordLine => ({
  id: docId(consult),
  title: firstStr(consult.patientName) ?? 'Patient',
  subtitle: firstStr(consult.chiefComplaint, consult.reason, titleCase(consult.type)) ?? 'Consultation',
  status: text(consult.status),
});

function readAppointment(row: Loose) {
  const { patientName, title, consultationId, patientId } = row;
  const start = appointmentStart(row);
  return {
    title: firstStr(patientName, title) ?? 'Appointment',
    day: start?.at.toDateString(),
    date: start?.hasTime ? formatDateTime(start.at) : formatDate(start?.at),
    consultationId: text(consultationId),
    patientId: text(patientId),
  };
}
