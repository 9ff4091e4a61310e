import { apiClient } from '@/core/api/client';
import { presenceApi } from '@/core/api/endpoints/presence';
import { syncQueue } from '@/core/api/syncQueue';
import { authStore, type AuthState } from '@/core/session/authStore';
import { careModeStore } from '@/core/session/careMode';
import { APP_ID, registerForPush } from '@/core/session/push';
import { fullNameOf } from '@/core/session/sessionUser';

const HEARTBEAT_MS = 30_000;

let heart: ReturnType<typeof setInterval> | undefined;
let isAttending = false;

/**
 * What goes on beside the screens from sign-in to sign-out: presence, alerts, unsent writes, work modes. The rest of a
 * sign-out (alerts, queue, read cache) is the session's own.
 */
export function attendSession(): void {
  if (isAttending) return;
  isAttending = true;
  authStore.subscribe((now, before) => {
    if (now.status === before.status) return;
    clearInterval(heart);
    if (now.status === 'authenticated') begin();
    else if (before.status === 'authenticated' && now.status === 'unauthenticated') end(before);
  });
  if (authStore.getState().status === 'authenticated') begin();
}

/** Has this device get the alerts of who is signed in, in its own time. */
export const alertThisDevice = (): void => void registerForPush({ bundleId: APP_ID });

function begin(): void {
  alertThisDevice();
  void syncQueue.start();
  void careModeStore.getState().fetch({ force: true });
  beat();
  heart = setInterval(beat, HEARTBEAT_MS);
}

function end({ accessToken }: AuthState): void {
  // The session is gone by now: the token says who has left.
  const options = { noRefresh: true, bearerToken: accessToken ?? undefined };
  apiClient.post('/presence/offline', {}, options).catch(ignore);
  careModeStore.getState().reset();
}

function beat(): void {
  const { user } = authStore.getState();
  if (!user) return;
  presenceApi
    .heartbeat({
      status: 'available',
      facilityId: user.facilityId || null,
      userName: user.profile ? fullNameOf(user.profile) : user.email,
    })
    .catch(ignore);
}

const ignore = () => {};
