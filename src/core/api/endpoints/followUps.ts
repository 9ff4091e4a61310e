import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Makes an appointment or a referral. */
const confirm = (id: Id, decision: object) =>
  apiClient.patch(path`/follow-up-suggestions/${id}/confirm`, decision, { isHarmless: false });
const dismiss = (id: Id) => apiClient.patch(path`/follow-up-suggestions/${id}/dismiss`);

/** Administrators' review of the follow-ups that the platform's AI proposes. */
export const followUpAdminApi = {
  list: (query?: Query) => apiClient.get('/follow-up-suggestions', { status: 'pending_review', ...query }),
  confirmBook: (id: Id, extra?: { date?: string }) => confirm(id, { action: 'book', ...extra }),
  confirmReferral: (id: Id, extra?: { specialty?: string; toFacilityId?: string }) =>
    confirm(id, { action: 'referral', ...extra }),
  dismiss,
};

/** The patient's own view of them. */
export const followUpSuggestionsApi = {
  list: (query?: Query) => apiClient.get('/follow-up-suggestions', query),
  confirm: (id: Id, body: object) => apiClient.post(path`/follow-up-suggestions/${id}/confirm`, body),
  dismiss,
};
