import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** A patient's message threads with the care team. */
export const careTeamApi = {
  list: () => apiClient.get('/patients/care-team/messages'),
  send: (message: object) => apiClient.post('/patients/care-team/messages', { routedTo: 'doctor', ...message }),
  getReplies: (id: Id) => apiClient.get(path`/patients/care-team/messages/${id}`),
  reply: (id: Id, reply: string) => apiClient.post(path`/patients/care-team/messages/${id}/reply`, { reply }),
  markRead: (id: Id) => apiClient.post(path`/patients/care-team/messages/${id}/mark-read`),
};

/** The same threads in the staff's inbox. */
export const staffCareTeamApi = {
  list: (query?: Query) => apiClient.get('/staff/care-team/messages', query),
  reply: (id: Id, reply: string, isInternal?: boolean) =>
    apiClient.post(path`/staff/care-team/messages/${id}/reply`, { reply, isInternal }),
  assign: (id: Id, staffUserId: string) =>
    apiClient.patch(path`/staff/care-team/messages/${id}/assign`, { staffUserId }),
  route: (id: Id, routedTo: string, internalNote?: string) =>
    apiClient.patch(path`/staff/care-team/messages/${id}/route`, { routedTo, internalNote }),
  markRead: (id: Id) =>
    apiClient.post(path`/staff/care-team/messages/${id}/mark-read`, undefined, { isHarmless: true }),
  markDelivered: (id: Id) => apiClient.patch(path`/staff/care-team/messages/${id}/delivered`),
};

export const careTeamAssignApi = {
  assignableStaff: () => apiClient.get('/staff/care-team/assignable-staff'),
};
