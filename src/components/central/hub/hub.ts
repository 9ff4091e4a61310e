/** The platform's own site, whose doctors serve patients remotely. */
import { centralApi } from '@/core/api/endpoints/central';
import { fieldsOf } from '@/core/base/readers';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';

export interface CentralQueueEntry {
  id: string;
  patientName: string;
  doctorName: string;
  status: string;
  triageCategory: string;
  waitMinutes?: number;
  coverForSiteName: string;
}

export const loadCentralQueue = async (): Promise<CentralQueueEntry[]> =>
  rowsOf(await centralApi.queue({ limit: 100 }), (entry) => ({
    id: wordOf(entry.queueId),
    patientName: wordOf(entry.patientName),
    doctorName: wordOf(entry.assignedDoctorName),
    status: wordOf(entry.status),
    triageCategory: wordOf(entry.triageCategory),
    waitMinutes: figureOf(entry.waitMinutes),
    coverForSiteName: wordOf(entry.coverForSiteName),
  }));

export interface CentralStaffMember {
  id: string;
  name: string;
  role: string;
  onDuty: boolean;
  status: string;
}

export const loadCentralStaff = async (): Promise<CentralStaffMember[]> =>
  rowsOf(await centralApi.staff(), ({ userId, name, role, onDuty, status }) => ({
    id: wordOf(userId),
    name: wordOf(name),
    role: wordOf(role),
    onDuty: Boolean(onDuty),
    status: wordOf(status),
  }));

export type CentralOverview = Awaited<ReturnType<typeof loadCentralOverview>>;

export async function loadCentralOverview() {
  const overview = fieldsOf(await centralApi.overview());
  const figure = (group: string, name: string) => figureOf(fieldsOf(overview[group])[name]);
  return {
    siteName: wordOf(fieldsOf(overview.site).name),
    waiting: figure('queue', 'waiting') ?? 0,
    withDoctor: (figure('queue', 'assigned') ?? 0) + (figure('queue', 'inConsultation') ?? 0),
    oldestWait: figure('queue', 'oldestWaitingMinutes'),
    doctors: figure('staff', 'doctors') ?? 0,
    onDutyDoctors: figure('staff', 'onDutyDoctors'),
    pharmacists: figure('staff', 'pharmacists'),
    careDeskStaff: figure('staff', 'careDesk'),
    unclaimed: figure('consultations', 'unclaimed'),
    stuck: figure('consultations', 'stuck'),
    emergencies: figure('emergencies', 'open'),
    prescriptions: figure('prescriptions', 'pendingReview'),
    tickets: figure('careDesk', 'openTickets'),
  };
}
