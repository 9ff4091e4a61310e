import { apiClient } from '@/core/api/client';
import { passkeyApi } from '@/core/api/endpoints/passkeys';
import { singleFlight } from '@/core/api/singleFlight';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';

import { useAuthStore } from './authStore';
import { isPasskeySupported } from './passkeys';

/** What the server offers with passkeys. */
export interface PasskeyStatus {
  enabled: boolean;
  /** A passkey counts as a second factor of staff. */
  staffMfa: boolean;
  rpId: string;
}

const ALL_OFF: PasskeyStatus = { enabled: false, staffMfa: false, rpId: '' };

let known: PasskeyStatus | undefined;
const askServer = singleFlight(async () => (known = readStatus(await passkeyApi.status())));
// A call that a closed gate held never comes back.
apiClient.onGateCleared(askServer.forget);

const readKnown = async (): Promise<PasskeyStatus> => known ?? askServer();

/** Asked once for as long as the app runs. A failure reads as "all off", and the next call asks again. */
export const getPasskeyServerStatus = (): Promise<PasskeyStatus> => readKnown().catch(() => ALL_OFF);

export function resetPasskeyStatusCache(): void {
  known = undefined;
  askServer.forget();
}

/** Signing in with a passkey, as far as this device and the server allow it. */
export function usePasskey() {
  const supported = isPasskeySupported();
  // One that fails is asked for again once the server can be reached: nobody is to restart the app for their passkey.
  const { data: status = known, error } = useLoad(supported ? 'status' : null, readKnown, { on: 'open' });
  const enabled = status?.enabled ?? false;
  return {
    supported,
    enabled,
    staffMfa: status?.staffMfa ?? false,
    ready: !supported || status !== undefined || error !== null,
    available: supported && enabled,
    signIn: useAuthStore((session) => session.signInWithPasskey),
    verifyMfa: useAuthStore((session) => session.verifyMfaWithPasskey),
  };
}

function readStatus(answer: unknown): PasskeyStatus {
  const { enabled, staffMfa, rpId } = fieldsOf(answer);
  return { enabled: enabled === true, staffMfa: staffMfa === true, rpId: typeof rpId === 'string' ? rpId : '' };
}
