import { apiClient } from '@/core/api/client';
import { newIdempotencyKey } from '@/core/api/idempotency';
import type { Id } from '@/core/api/path';

/** Whoever has closed their account can't sign in: a confirmed e-mail address opens a session for these rights alone. */
const within = (rightsSession: string) => ({ auth: false, headers: { 'X-Rights-Session': rightsSession } });

/** Privacy rights after an account has been closed. */
export const postClosureRightsApi = {
  initiate: (email: string) => apiClient.post('/privacy/rights/initiate', { email }, { auth: false }),
  verify: (requestId: Id, code: string) =>
    apiClient.post('/privacy/rights/verify', { requestId, code }, { auth: false }),
  getClosureStatus: (rightsSession: string) =>
    apiClient.get('/privacy/rights/closure-status', undefined, within(rightsSession)),
  listCases: (rightsSession: string) => apiClient.get('/privacy/rights/cases', undefined, within(rightsSession)),
  createCase: (rightsSession: string, request: object, idempotencyKey = newIdempotencyKey('post-closure-right')) =>
    apiClient.post('/privacy/rights/cases', request, { ...within(rightsSession), idempotencyKey }),
  getReceipt: (rightsSession: string) => apiClient.get('/privacy/rights/receipt', undefined, within(rightsSession)),
  accessReceipt: (caseId: Id, token: string) =>
    apiClient.post('/privacy/rights/receipt/access', { caseId, token }, { auth: false }),
  endSession: (rightsSession: string) => apiClient.del('/privacy/rights/session', undefined, within(rightsSession)),
};
