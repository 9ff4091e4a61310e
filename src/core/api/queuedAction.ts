import type { Loose } from '@/core/base/readers';
import type { ApiRequestOptions, EnvironmentMode } from './client';

/** Who made a write, and where. Neither path nor body need name the facility: the server takes it from the token. */
export interface Author {
  /** Absent until the session names its user, null when it ended without doing so. */
  ownerUserId?: string | null;
  environment: EnvironmentMode;
  /** Null for who works for no facility; absent when the write holds wherever its owner works. */
  facilityId?: string | null;
  /** In which role: one person may have several at one facility. Absent like `facilityId`, or while it isn't known. */
  role?: string;
}

/** A write that waits on the device until the server has it. */
export interface QueuedAction extends Author {
  /** Sent with every attempt, so that the server takes the write once. */
  idempotencyKey: string;
  type: string;
  method: ApiRequestOptions['method'];
  endpoint: string;
  payload?: Loose;
  /** Times are in epoch milliseconds. */
  createdAt: number;
  attempts: number;
  nextAttemptAt: number;
  status: 'pending' | 'syncing' | 'failed';
  label: string;
  /** The caller's own notes, never sent. */
  meta?: Loose;
  /**
   * For what another person may do meanwhile: what its owner reads when the server answers 409, which then needn't mean
   * this very write. Once they have sent it again it counts as done, as without this text.
   */
  clash?: string;
  lastError?: string;
  lastErrorCode?: string;
  /** Refused, rather than given up after too many attempts. */
  permanent?: boolean;
  /** The server fails at this very write: it waits for its owner's word or next session, and no later one for it. */
  isStuck?: boolean;
}

export const isSameAuthor = (one: Author, other: Author): boolean =>
  one.ownerUserId === other.ownerUserId &&
  one.environment === other.environment &&
  one.facilityId === other.facilityId &&
  one.role === other.role;

const LICENCE_CODES = [
  'CREDENTIAL_REQUIRED',
  'PRACTITIONER_ROLE_REQUIRED',
  'CURRENT_CREDENTIAL_REQUIRED_FOR_CLINICAL_ACTIVATION',
];
const SIGN_IN_CODES = [
  'UNAUTHORIZED',
  'AUTH_REQUIRED',
  'SESSION_EXPIRED',
  'REAUTH_REQUIRED',
  'MFA_STEP_UP_REQUIRED',
  'MFA_REQUIRED',
  'MFA_FAIL_CLOSED',
];
const SIGN_IN_WORDS = /\b401\b|re-?auth|session expired|unauthorized/i;

export const needsLicence = ({ status, lastErrorCode = '' }: QueuedAction): boolean =>
  status === 'failed' && LICENCE_CODES.includes(lastErrorCode);

export const needsSignIn = ({ status, lastErrorCode = '', lastError = '' }: QueuedAction): boolean =>
  status === 'failed' && (SIGN_IN_CODES.includes(lastErrorCode) || SIGN_IN_WORDS.test(lastError));

/** Its owner has yet to read what a 409 may mean. */
export const CLASH = 'CLASH';
export const hasClashed = ({ lastErrorCode }: QueuedAction): boolean => lastErrorCode === CLASH;

/** The server won't take it, whatever its owner puts right. */
export const isRefusedForGood = (action: QueuedAction): boolean =>
  action.permanent === true && !needsLicence(action) && !needsSignIn(action);
