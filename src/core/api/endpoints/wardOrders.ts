import { apiClient, type ApiRequestOptions } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { HospitalCarePlanPayload } from '@/core/rules/ward/hospitalCarePlan';
import type { InpatientOrderPayload } from '@/core/rules/ward/inpatientOrders';

// The sibling apps pass keys of their own; here the client makes them, under the same names.

export const inpatientOrdersApi = {
  list: (admissionId: Id) => apiClient.get(path`/hospitals/admissions/${admissionId}/orders`),
  create: (
    admissionId: Id,
    order: InpatientOrderPayload,
    idempotencyKey?: string,
    options?: Pick<ApiRequestOptions, 'faultOf'>,
  ) =>
    apiClient.post(path`/hospitals/admissions/${admissionId}/orders`, order, {
      idempotencyKey,
      keyName: 'inpatient-order',
      ...options,
    }),
};

const tasksOf = (admissionId: Id) => path`/hospitals/admissions/${admissionId}/care-plan-tasks`;
/** Without an id, no empty segment. */
const taskOf = (admissionId: Id, taskId: Id) => tasksOf(admissionId) + (taskId === '' ? '' : path`/${taskId}`);

export const hospitalCarePlanApi = {
  list: (admissionId: Id) => apiClient.get(tasksOf(admissionId)),
  eligibleAssignees: (admissionId: Id, limit = 25) =>
    apiClient.get(`${tasksOf(admissionId)}/eligible-assignees`, { limit }),
  create: (admissionId: Id, task: HospitalCarePlanPayload, idempotencyKey?: string) =>
    apiClient.post(tasksOf(admissionId), task, { idempotencyKey, keyName: 'hospital-care-plan-create' }),
  assign: (admissionId: Id, taskId: Id, body: { practitionerRoleId: Id }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/assign`, body, {
      idempotencyKey,
      keyName: 'hospital-care-plan-assign',
    }),
  reschedule: (admissionId: Id, taskId: Id, body: { scheduledFor: string }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/reschedule`, body, {
      idempotencyKey,
      keyName: 'hospital-care-plan-reschedule',
    }),
  complete: (admissionId: Id, taskId: Id, idempotencyKey?: string) =>
    apiClient.post(
      `${taskOf(admissionId, taskId)}/complete`,
      {},
      { idempotencyKey, keyName: 'hospital-care-plan-complete' },
    ),
  skip: (admissionId: Id, taskId: Id, body: { reason: string }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/skip`, body, { idempotencyKey, keyName: 'hospital-care-plan-skip' }),
  discontinue: (admissionId: Id, taskId: Id, body: { reason: string }, idempotencyKey?: string) =>
    apiClient.post(`${taskOf(admissionId, taskId)}/discontinue`, body, {
      idempotencyKey,
      keyName: 'hospital-care-plan-discontinue',
    }),
};

export const attentionFlagsApi = {
  list: (admissionId: Id, status?: string) =>
    apiClient.get(path`/attention-flags/admissions/${admissionId}`, { status: status || undefined }),
  create: (admissionId: Id, flag: { reason: string; priority: string }, idempotencyKey?: string) =>
    apiClient.post(path`/attention-flags/admissions/${admissionId}`, flag, {
      idempotencyKey,
      keyName: 'attention-flag',
    }),
  resolve: (flagId: Id) => apiClient.patch(path`/attention-flags/${flagId}/resolve`),
};
