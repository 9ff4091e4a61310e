/*
 * Reads a care home's residents and care plans and records vitals, finished or skipped tasks,
 * given medication and addenda. Each address starts from the care home's identifier, and most go
 * on to the resident's.
 */
import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';

/** The residents of a care home. */
export const careHomeApi = {
  resident: (careHomeId: Id, residentId: Id) => apiClient.get(path`/care-homes/${careHomeId}/residents/${residentId}`),
  recordVitals: (careHomeId: Id, residentId: Id, vitals: VitalsPayload) =>
    apiClient.post(path`/care-homes/${careHomeId}/residents/${residentId}/vitals`, vitals),
  // The resident goes in the query here, not in the path as in the calls that complete or skip a
  // task.
  carePlans: (careHomeId: Id, residentId: Id) =>
    apiClient.get(path`/care-homes/${careHomeId}/care-plans`, { residentId }),
  completeTask: (careHomeId: Id, residentId: Id, taskId: Id) =>
    apiClient.patch(path`/care-homes/${careHomeId}/residents/${residentId}/care-plans/${taskId}/complete`),
  skipTask: (careHomeId: Id, residentId: Id, taskId: Id) =>
    apiClient.patch(path`/care-homes/${careHomeId}/residents/${residentId}/care-plans/${taskId}/skip`),
  // Takes no resident, so the medication's identifier alone must say whose it is.
  administerMed: (careHomeId: Id, medicationId: Id, body: object = {}) =>
    apiClient.patch(path`/care-homes/${careHomeId}/medications/${medicationId}/administer`, body),
  addAddendum: (careHomeId: Id, residentId: Id, body: { content: string }) =>
    apiClient.post(path`/care-homes/${careHomeId}/residents/${residentId}/addendum`, body),
};
