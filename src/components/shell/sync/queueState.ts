import { router } from 'expo-router';

import { hasClashed, needsLicence, needsSignIn } from '@/core/api/queuedAction';
import { syncQueue, type QueuedAction, type SyncQueueState } from '@/core/api/syncQueue';
import { toast } from '@/ui/toast';

import { signOutToLogin } from '../gates/signOut';

/** How it stands with the writes that this device still holds, and what the person can do about it. */
export interface OfflinePillState {
  mode: 'credential_blocked' | 'auth_paused' | 'failed' | 'offline' | 'elsewhere' | 'syncing' | 'pending' | 'lease';
  label: string;
  isCritical?: boolean;
  remedies?: [label: string, remedy: Remedy][];
  /** The write that the server refused for good. */
  rejected?: QueuedAction;
}

export type Remedy = keyof typeof REMEDIES;

const RESUME: [string, Remedy] = ['Resume Sync', 'retry_failed'];

/** The first that applies is what the person has to know; nothing when all is in order. */
export function resolveProOfflinePillState(
  { online, pending, elsewhere, failed, syncing, actions }: SyncQueueState,
  netOnline = true,
  leaseCodes = 0,
): OfflinePillState | undefined {
  const unlicensed = actions.find(needsLicence);
  const rejected = actions.find(({ status, permanent }) => status === 'failed' && permanent);
  const held = pending ? ` · ${pending} queued` : leaseCodes ? ` · ${leaseCodes} leased codes` : '';

  const rows: [applies: boolean, state: OfflinePillState][] = [
    [
      unlicensed !== undefined,
      {
        mode: 'credential_blocked',
        label: 'Sync paused · Verify licence',
        isCritical: true,
        rejected: unlicensed,
        remedies: [['Verify Licence', 'staff_identity'], RESUME],
      },
    ],
    [
      actions.some(needsSignIn),
      {
        mode: 'auth_paused',
        label: 'Sync paused · Re-auth needed',
        isCritical: true,
        rejected,
        remedies: [['Re-authenticate', 'reauth'], RESUME],
      },
    ],
    [failed > 0, { mode: 'failed', label: `${failed} failed to sync`, isCritical: true, remedies: [RESUME], rejected }],
    [
      !online || !netOnline,
      {
        mode: 'offline',
        label: `Offline${held}`,
        isCritical: true,
        remedies: pending ? [['Retry', 'check_online']] : [],
      },
    ],
    // Nothing that is pressed here would send them.
    [pending > 0 && elsewhere === pending, { mode: 'elsewhere', label: `${pending} unsent · switch back to send` }],
    [syncing && held !== '', { mode: 'syncing', label: pending ? `Syncing ${pending}…` : 'Syncing…' }],
    [pending > 0, { mode: 'pending', label: `${pending} queued`, remedies: [['Resume Sync', 'flush']] }],
    [leaseCodes > 0, { mode: 'lease', label: `Offline lease · ${leaseCodes} tube codes` }],
  ];
  return rows.find(([applies]) => applies)?.[1];
}

const REMEDIES = {
  staff_identity: () => router.push('/staff-identity'),
  // The unsent writes stay on the device under their owner, who sends them after signing in.
  reauth: signOutToLogin,
  retry_failed: () => {
    // After this press they count as done, and a header says no more than how many there are.
    for (const { lastError = '' } of syncQueue.getState().actions.filter(hasClashed)) toast.warning(lastError);
    return syncQueue.retryFailed();
  },
  flush: () => syncQueue.sendNow(),
  check_online: () => {
    syncQueue.setOnline(true);
    return syncQueue.sendNow();
  },
};

export const remedy = (kind: Remedy): void => void REMEDIES[kind]();
