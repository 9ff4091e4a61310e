import type { EnvironmentMode } from '@/core/api/client';
import { sandboxControlApi } from '@/core/api/endpoints/environment';
import { getErrorCode } from '@/core/api/errors';
import { clearReadCache } from '@/core/data/readCache';
import { fieldsOf, present } from '@/core/base/readers';
import { useAuthStore } from './authStore';
import { isEnvironmentMode, storedEnvironment } from './environment';
import { userIdOf, type SessionUser } from './sessionUser';

interface SwitchOptions {
  currentUser?: SessionUser | null;
  applyUser?: (user: SessionUser) => unknown;
  refreshMe?: () => Promise<unknown>;
  postEnvironment?: (mode: EnvironmentMode) => Promise<unknown>;
  clearCache?: () => Promise<unknown>;
}

export interface AccountEnvironment {
  mode: EnvironmentMode;
  is_sandbox: boolean;
  sandboxLockedByAdmin: boolean;
}

/** Moves the account between sandbox and live, and the app with it: the session's own, unless the options name another. */
export async function switchAccountEnvironment(
  mode: EnvironmentMode,
  options: SwitchOptions = {},
): Promise<AccountEnvironment> {
  const session = useAuthStore.getState();
  const isSession = options.currentUser === undefined || !options.applyUser;
  const user = options.currentUser === undefined ? session.user : options.currentUser;
  const applyUser = options.applyUser ?? session.setUser;
  const refreshMe = options.refreshMe ?? (isSession ? session.refreshMe : undefined);
  const { postEnvironment = sandboxControlApi.setAccountEnvironment, clearCache = clearReadCache } = options;

  // A late answer must not lay the asker's record over the next person's tokens.
  const hasLeft = () => isSession && userIdOf(useAuthStore.getState().user) !== userIdOf(session.user);

  const answer = await postEnvironment(mode).catch((failure: unknown) => {
    const isLocked = getErrorCode(failure) === 'SANDBOX_LOCKED_BY_ADMIN';
    if (user && isLocked && !hasLeft()) applyUser({ ...user, sandboxLockedByAdmin: true });
    throw failure;
  });
  const payload = fieldsOf(present(fieldsOf(answer).data, answer));
  const isSandbox = Boolean(payload.is_sandbox);
  const sandboxLockedByAdmin = Boolean(payload.sandboxLockedByAdmin);
  const inForce = isEnvironmentMode(payload.mode) ? payload.mode : isSandbox ? 'sandbox' : 'live';
  const switched = { mode: inForce, is_sandbox: isSandbox, sandboxLockedByAdmin };
  if (hasLeft()) return switched;

  if (user) applyUser({ ...user, is_sandbox: isSandbox, isSandbox, sandboxLockedByAdmin });
  if (isSession) useAuthStore.setState({ environmentOverride: inForce, effectiveEnvironment: inForce, isSandbox });
  await clearCache();
  await storedEnvironment.set(inForce);
  await refreshMe?.().catch(() => {});
  return switched;
}
