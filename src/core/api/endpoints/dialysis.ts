import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export const dialysisApi = {
  board: (facilityId: Id) => apiClient.get(path`/dialysis/${facilityId}/board`),
  stations: (facilityId: Id) => apiClient.get(path`/dialysis/${facilityId}/stations`),
  patients: (facilityId: Id, query?: Query) => apiClient.get(path`/dialysis/${facilityId}/patients`, query),
  atRisk: (facilityId: Id) => apiClient.get(path`/dialysis/${facilityId}/at-risk`),
  sessions: (facilityId: Id, query?: Query) => apiClient.get(path`/dialysis/${facilityId}/sessions`, query),
  session: (facilityId: Id, sessionId: Id) => apiClient.get(path`/dialysis/${facilityId}/sessions/${sessionId}`),
  startSession: (facilityId: Id, sessionId: Id, body: object) =>
    apiClient.post(path`/dialysis/${facilityId}/sessions/${sessionId}/start`, body),
  recordComplication: (
    facilityId: Id,
    sessionId: Id,
    complication: { code: string; intervention?: string; outcome?: string },
  ) => apiClient.post(path`/dialysis/${facilityId}/sessions/${sessionId}/complications`, complication),
  completeSession: (facilityId: Id, sessionId: Id, body: object) =>
    apiClient.post(path`/dialysis/${facilityId}/sessions/${sessionId}/complete`, body),
};
