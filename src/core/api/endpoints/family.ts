import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** The people whom a patient's account looks after: children until they graduate to an account of their own. */
export const familyApi = {
  list: () => apiClient.get('/family/members'),
  get: (id: Id) => apiClient.get(path`/family/members/${id}`),
  add: (member: object) => apiClient.post('/family/members', member),
  update: (id: Id, changes: object) => apiClient.put(path`/family/members/${id}`, changes),
  remove: (id: Id) => apiClient.del(path`/family/members/${id}`),
  graduate: (id: Id, body: object = {}) => apiClient.post(path`/family/members/${id}/graduate`, body),
  undoGraduation: (id: Id) => apiClient.post(path`/family/members/${id}/undo-graduation`),
  assignCaregiver: (id: Id, body: object) => apiClient.post(path`/family/members/${id}/assign-caregiver`, body),
  switchProfile: (id: Id) => apiClient.post(path`/family/members/${id}/switch`),
  switchToSelf: () => apiClient.post('/family/members/switch-self'),
};
