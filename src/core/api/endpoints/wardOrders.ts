import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { HospitalCarePlanPayload } from '@/core/rules/ward/hospitalCarePlan';
import type { InpatientOrderPayload } from '@/core/rules/ward/inpatientOrders';

// The screens make the keys of these writes and keep one for as long as the same text is tried again.

export const inpatientOrdersApi = {
  list: (admissionId: Id) => apiClient.get(path`/hospitals/admissions/${admissionId}/orders`),
  create: (admissionId: Id, order: InpatientOrderPayload, idempotencyKey?: string) =>
    apiClient.post(path`/hospitals/admissions/${admissionId}/orders`, order, { idempotencyKey }),
};

const tasksOf = (admissionId: Id) => path`/hospitals/admissions/${admissionId}/care-plan-tasks`;
/** Without an id, no empty segment. */
const taskOf = (admissionId: Id, taskId: Id) => tasksOf(admissionId) + (taskId === '' ? '' : path`/${taskId}`);

export const hospitalCarePlanApi = {
  list: (admissionId: Id) => apiClient.get(tasksOf(admissionId)),
  eligibleAssignees: (admissionId: Id, limit = 25) =>
    apiClient.get(`${tasksOf(admissionId)}/eligible-assignees`, { limit }),
  create: (admissionId: Id, task: HospitalCarePlanPayload, idempotencyKey?: string) =>
    apiClient.post(tasksOf(admissionId), task, { idempotencyKey }),
  assign: (admissionId: Id, taskId: Id, body: { practitionerRoleId: Id }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/assign`, body, { idempotencyKey }),
  reschedule: (admissionId: Id, taskId: Id, body: { scheduledFor: string }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/reschedule`, body, { idempotencyKey }),
  complete: (admissionId: Id, taskId: Id, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/complete`, {}, { idempotencyKey }),
  skip: (admissionId: Id, taskId: Id, body: { reason: string }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/skip`, body, { idempotencyKey }),
  discontinue: (admissionId: Id, taskId: Id, body: { reason: string }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/discontinue`, body, { idempotencyKey }),
};

export const attentionFlagsApi = {
  list: (admissionId: Id, status?: string) =>
    apiClient.get(path`/attention-flags/admissions/${admissionId}`, { status: status || undefined }),
  create: (admissionId: Id, flag: { reason: string; priority: string }, idempotencyKey?: string) =>
    apiClient.post(path`/attention-flags/admissions/${admissionId}`, flag, { idempotencyKey }),
  resolve: (flagId: Id) => apiClient.patch(path`/attention-flags/${flagId}/resolve`),
};
