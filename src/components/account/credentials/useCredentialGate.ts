import { credentialGateApi } from '@/core/api/endpoints/credentialGate';
import { fieldsOf, isRecord, text } from '@/core/base/readers';
import type { AccessErrorInfo } from '@/core/data/accessErrors';
import { useLoad } from '@/core/data/useLoad';

/** The server's verdict on the professional licence. */
export interface CredentialStatus {
  required: boolean;
  /** Only a clear "no" counts as one. */
  ok: boolean;
  status?: string;
  message?: string;
}

export interface CredentialGateState {
  loading: boolean;
  /** The person may not work clinically now. */
  blocked: boolean;
  status: CredentialStatus | null;
  /** The server refused to say. */
  unverifiable: AccessErrorInfo | null;
  refresh: () => void;
}

/**
 * Whether the signed-in clinician's licence is in order. Without an answer nobody is held up: the server refuses by
 * itself what it must.
 */
export function useCredentialGate(): CredentialGateState {
  const { data, error, accessError, loading, isRevalidating, reload } = useLoad('licence', loadStatus);
  const status = error ? null : (data ?? null);
  return {
    loading: loading || isRevalidating,
    blocked: status !== null && status.required && !status.ok,
    status,
    unverifiable: accessError,
    refresh: () => void reload(),
  };
}

async function loadStatus(): Promise<CredentialStatus | null> {
  const answer = await credentialGateApi.status();
  if (!isRecord(answer)) return null;
  const { required, ok, status, message } = fieldsOf(answer);
  return {
    required: required === true,
    ok: ok !== false,
    status: text(status),
    message: typeof message === 'string' ? message : undefined,
  };
}
