import { authApi } from '@/core/api/endpoints/auth';
import { fieldsOf, isRecord } from '@/core/base/readers';

/** How the account is protected beyond its password. */
export interface MfaStatus {
  /** An authenticator app is set up. */
  enabled: boolean;
  /** Whether the second step is all that the server asks for, where it says so. */
  hasMfa?: boolean;
  /** The same, taken from the authenticator app where the server doesn't say. */
  isOn: boolean;
  passkeyCount?: number;
  recoveryCodesRemaining?: number;
  /** A passkey counts as staff's second step. */
  staffPasskeyMfa: boolean;
}

export async function loadMfaStatus(): Promise<MfaStatus> {
  const answer = await authApi.mfaStatus();
  // Read as a status, nothing would be an account without a second step.
  if (!isRecord(answer)) throw new Error('Could not load your security settings.');
  return readMfaStatus(answer);
}

export function readMfaStatus(answer: unknown): MfaStatus {
  const fields = fieldsOf(answer);
  const enabled = Boolean(fields.enabled);
  const hasMfa = typeof fields.hasMfa === 'boolean' ? fields.hasMfa : undefined;
  return {
    enabled,
    hasMfa,
    isOn: hasMfa ?? enabled,
    passkeyCount: numberOf(fields.passkeyCount),
    recoveryCodesRemaining: numberOf(fields.recoveryCodesRemaining),
    staffPasskeyMfa: fields.staffPasskeyMfa === true,
  };
}

const numberOf = (value: unknown) => (typeof value === 'number' ? value : undefined);
