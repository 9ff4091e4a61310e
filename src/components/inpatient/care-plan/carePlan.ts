import { careHomeApi } from '@/core/api/endpoints/careHomes';
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { hospitalCarePlanApi } from '@/core/api/endpoints/wardOrders';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { soon } from '@/core/base/within';
import { recordsOf, rowsOf } from '@/core/rules/answers';
import { hospitalCarePlanListKey, type HospitalCarePlanAssignee } from '@/core/rules/ward/hospitalCarePlan';
import { firstStr } from '@/core/rules/words';

import { readNote } from '../notes/note';
import { readResidentTask } from '../resident/resident';
import type { AdmissionResource, ResidentResource } from './carePlanResource';

export type HospitalCarePlanTask = NonNullable<ReturnType<typeof readTask>>;

const isAnother = (told: unknown, asked: string) => typeof told === 'string' && told !== asked;

export async function loadAdmissionPlan({ patientId, hospitalId, admissionId }: AdmissionResource) {
  const written = inpatientApi.notes(hospitalId, admissionId).catch(() => undefined);
  const [answer, tasks] = await Promise.all([
    inpatientApi.admission(hospitalId, admissionId),
    hospitalCarePlanApi.list(admissionId),
  ]);
  const admission = fieldsOf(answer);
  if (isAnother(admission.patientId, patientId))
    throw new Error('This admission does not belong to the requested patient.');
  // Tasks don't wait for notes that hang. Where every answer is slow, these are no later than the others.
  const notes = await soon(written).catch(() => undefined);
  return {
    name: firstStr(admission.patientName) ?? 'Patient',
    status: text(admission.status),
    addendums: recordsOf(admission.addendums),
    /** Absent when they could not be read. */
    ...(notes !== undefined && { notes: rowsOf(notes, readNote).filter(({ id }) => id) }),
    tasks: listOf(fieldsOf(tasks).tasks).flatMap((task) => readTask(task) ?? []),
  };
}

export async function loadResidentPlan({ careHomeId, residentId }: ResidentResource) {
  const [answer, tasks] = await Promise.all([
    careHomeApi.resident(careHomeId, residentId),
    careHomeApi.carePlans(careHomeId, residentId),
  ]);
  const resident = fieldsOf(answer);
  if (isAnother(resident.residentId, residentId) || isAnother(resident.careHomeId, careHomeId))
    throw new Error('This resident does not belong to the requested care home.');
  return {
    name: firstStr(resident.patientName, resident.residentId) ?? 'Resident',
    addendums: recordsOf(resident.addendums),
    tasks: rowsOf(tasks, readResidentTask),
  };
}

export async function loadAssignees(admissionId: string): Promise<HospitalCarePlanAssignee[]> {
  const { assignees } = fieldsOf(await hospitalCarePlanApi.eligibleAssignees(admissionId, 50));
  if (!Array.isArray(assignees)) throw new Error('Eligible assignee response was invalid');
  return recordsOf(assignees).map(({ practitionerRoleId, displayName, role, discipline }) => ({
    practitionerRoleId: text(practitionerRoleId) ?? '',
    displayName: text(displayName) ?? '',
    role: text(role) ?? '',
    discipline: text(discipline) ?? '',
  }));
}

/** None without an id: nothing could be done about it. */
export function readTask(answer: unknown) {
  const task = fieldsOf(answer);
  const id = hospitalCarePlanListKey(task);
  if (!id) return undefined;
  return {
    id,
    taskId: text(task.taskId) ?? id,
    title: text(task.title) ?? 'Untitled task',
    status: text(task.status) ?? 'pending',
    category: text(task.category),
    priority: text(task.priority),
    scheduledFor: text(task.scheduledFor),
    patientInstruction: task.patientVisible === true ? text(task.patientInstruction) : undefined,
    staffNotes: text(task.staffNotes),
    assigneeId: text(task.assignedPractitionerRoleId),
  };
}
