/*
 * Shows the queue as one of three pills: a warning when all pending writes wait for another
 * sign-in or place, a danger pill for a write refused for good, and otherwise the plain pending
 * pill with its counts.
 */
import { useSyncQueue } from '@/core/data/useSyncQueue';
import { PendingSyncPill } from '@/ui/PendingSyncPill';
import { Pill } from '@/ui/Pill';

import { remedy, resolveProOfflinePillState } from './queueState';

/** The writes that this device still holds, above the tab bar of those who write offline. */
export function SyncPill() {
  const queue = useSyncQueue();
  const { pending, failed, syncing } = queue;
  // Network state and lease codes are not passed, so their defaults apply: online, with no codes.
  const { mode, label = '', rejected } = resolveProOfflinePillState(queue) ?? {};
  const retry = () => remedy('retry_failed');
  if (mode === 'elsewhere') return <Pill tone="warning" text={label} />;
  if (!rejected) {
    return (
      <PendingSyncPill
        pending={pending}
        failed={failed}
        syncing={syncing}
        waitingLabel={`${pending} items syncing`}
        onRetry={retry}
      />
    );
  }

  // Retrying cannot cure a missing licence, so this case leads to the staff identity screen
  // instead.
  const isUnlicensed = mode === 'credential_blocked';
  const reason = isUnlicensed ? 'licence not verified' : rejected.lastError || 'rejected by the server';
  return (
    <Pill
      tone="danger"
      busy={syncing}
      text={`Not saved — ${reason}`}
      accessibilityLabel={
        isUnlicensed
          ? `${rejected.label || 'A record'} was rejected because your licence is not verified. Tap to view your credential status.`
          : `${failed} items failed to sync, tap to retry`
      }
      onPress={isUnlicensed ? () => remedy('staff_identity') : retry}
    />
  );
}
