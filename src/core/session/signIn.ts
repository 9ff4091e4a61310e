import type { TokenPair } from '@/core/api/renewal';
import { fieldsOf, text } from '@/core/base/readers';
import { readSessionUser, type SessionUser } from './sessionUser';

export type MfaMethod = 'totp' | 'passkey';

/** What any way of signing in answers: a session, or the challenge of a second step. */
export interface AuthResult {
  mfaRequired: boolean;
  mfaToken?: string;
  /** Absent when the server sent no list. */
  mfaMethods?: MfaMethod[];
  user?: SessionUser;
  tokens?: TokenPair;
}

export function readSignIn(answer: unknown): AuthResult {
  const { mfaRequired, mfaToken, mfaMethods, user, tokens } = fieldsOf(answer);
  const { accessToken, refreshToken } = fieldsOf(tokens);
  return {
    mfaRequired: Boolean(mfaRequired),
    mfaToken: text(mfaToken),
    mfaMethods: Array.isArray(mfaMethods) ? mfaMethods.filter(isMfaMethod) : undefined,
    user: readSessionUser(user),
    tokens: text(accessToken)
      ? { accessToken: text(accessToken) ?? '', refreshToken: text(refreshToken) ?? '' }
      : undefined,
  };
}

const isMfaMethod = (method: unknown): method is MfaMethod => method === 'totp' || method === 'passkey';
