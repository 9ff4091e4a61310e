/*
 * Feeds partial queue states to the resolver and checks the label and the buttons, in order. Since
 * the first matching state wins, rows with several problems at once pin the precedence: a licence
 * problem before a sign-in problem, and failures before being offline.
 */
import type { QueuedAction, SyncQueueState } from '@/core/api/syncQueue';

import { resolveProOfflinePillState } from './queueState';

const failed = (lastErrorCode?: string, lastError?: string) =>
  ({ status: 'failed', lastErrorCode, lastError }) as QueuedAction;

type Case = Partial<SyncQueueState> & { netOnline?: boolean; leaseCodes?: number };

// With 3 pending and 2 elsewhere one can still be sent, so resuming is offered; with 2 of 2 it is
// not. 'Order 14012' contains the digits 401 but must not pass for a sign-in error.
test.each<[case_: Case, label: string | undefined, ...buttons: string[]]>([
  [{}, undefined],
  [{ syncing: true }, undefined],
  [{ pending: 3 }, '3 queued', 'Resume Sync'],
  [{ pending: 3, elsewhere: 2 }, '3 queued', 'Resume Sync'],
  [{ pending: 2, elsewhere: 2 }, '2 unsent · switch back to send'],
  [{ pending: 4, syncing: true }, 'Syncing 4…'],
  [{ pending: 2, online: false }, 'Offline · 2 queued', 'Retry'],
  [{ netOnline: false }, 'Offline'],
  [{ netOnline: false, leaseCodes: 5 }, 'Offline · 5 leased codes'],
  [{ leaseCodes: 3 }, 'Offline lease · 3 tube codes'],
  [{ failed: 1, online: false, actions: [failed()] }, '1 failed to sync', 'Resume Sync'],
  [{ failed: 1, actions: [failed(undefined, 'Order 14012 is closed')] }, '1 failed to sync', 'Resume Sync'],
  [
    { failed: 1, actions: [failed(undefined, 'Refused (401)')] },
    ...(['Sync paused · Re-auth needed', 'Re-authenticate', 'Resume Sync'] as const),
  ],
  [
    { failed: 2, actions: [failed('UNAUTHORIZED'), failed('CREDENTIAL_REQUIRED')] },
    ...(['Sync paused · Verify licence', 'Verify Licence', 'Resume Sync'] as const),
  ],
])('%j: %s', ({ netOnline, leaseCodes, ...queue }, label, ...buttons) => {
  // An omitted netOnline arrives as undefined, so the resolver's own default of true applies.
  const calm = { pending: 0, elsewhere: 0, failed: 0, syncing: false, online: true, actions: [] };
  const state = resolveProOfflinePillState({ ...calm, ...queue }, netOnline, leaseCodes);
  expect(state?.label).toBe(label);
  expect((state?.remedies ?? []).map(([does]) => does)).toEqual(buttons);
});
