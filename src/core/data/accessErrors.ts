import { GENERIC_ERROR_MESSAGE } from '@/core/api/errors';
import { resolveMobileAppealHref, resolveMobileRecoveryHref } from '@/core/rules/links';

import { fieldsOf, given } from '@/core/base/readers';

/** A lasting refusal: what a screen shows in place of its content, and where the person can do something about it. */
export interface AccessErrorInfo {
  kind: 'auth' | 'permission' | 'credential' | 'scope' | 'unavailable';
  code?: string;
  status: number;
  title: string;
  message: string;
  actionHref?: string;
  actionLabel?: string;
  /** Nothing is drawn for it: the app answers it in another way. */
  silent?: boolean;
  appealEligible?: boolean;
}

type Refusal = Omit<AccessErrorInfo, 'code' | 'status' | 'actionHref'> & {
  /** Some routes carry on what the server's answer says of the person. */
  actionHref?: string | ((data: unknown) => string);
};

/** The statuses that can mean a lasting refusal; any other failure passes. */
export const PERMANENT_STATUSES = [401, 403, 410, 423, 451, 501];

/** Nothing when the failure is a passing one: no network, a server's bad moment, a conflict. */
export function classifyAccessError(failure: unknown): AccessErrorInfo | null {
  const { status, message, data, passing, ...rest } = fieldsOf(failure);
  const code = typeof rest.code === 'string' ? rest.code : undefined;
  if (typeof status !== 'number' || passing === true) return null;
  const refusal = refusalOf(status, code);
  if (!refusal) return null;
  const { actionHref } = refusal;
  return {
    ...refusal,
    code,
    status,
    message: typeof message === 'string' && message && message !== GENERIC_ERROR_MESSAGE ? message : refusal.message,
    actionHref: typeof actionHref === 'function' ? actionHref(data) : actionHref,
  };
}

export const isPermanentFetchError = (failure: unknown): boolean => classifyAccessError(failure) !== null;

function refusalOf(status: number, code = ''): Refusal | undefined {
  if (status === 503 && code === 'INDEPENDENT_PRACTICE_DISABLED') return NOT_SWITCHED_ON;
  if (!PERMANENT_STATUSES.includes(status)) return undefined;
  return ACCOUNT_REFUSALS[code] ?? (status === 401 ? SESSION_EXPIRED : (REFUSALS[code] ?? NOT_PERMITTED));
}

const detail = (data: unknown, name: string) =>
  given(fieldsOf(data)[name], fieldsOf(fieldsOf(fieldsOf(data).error).details)[name]);
const appeal = (data: unknown) => resolveMobileAppealHref(detail(data, 'supportPath'));
const recovery = (data: unknown) => resolveMobileRecoveryHref(detail(data, 'recoveryPath'));

const NOT_SWITCHED_ON: Refusal = {
  kind: 'unavailable',
  title: 'Not available yet',
  message: 'This feature is not switched on for your account yet.',
  silent: true,
};

const SESSION_EXPIRED: Refusal = {
  kind: 'auth',
  title: 'Session expired',
  message: 'Your session has expired. Sign in again to continue.',
  silent: true,
};

const NOT_PERMITTED: Refusal = {
  kind: 'permission',
  title: 'Not available for your account',
  message: 'Your account does not have permission to view this. Ask an administrator if you need access.',
};

const ACCOUNT_REFUSALS: Record<string, Refusal> = {
  ACCOUNT_SUSPENDED: {
    kind: 'permission',
    title: 'Account suspended',
    message: 'Your account has been suspended and cannot sign in. Submit a suspension appeal for review.',
    actionHref: appeal,
    actionLabel: 'Submit an appeal',
    appealEligible: true,
  },
  ACCOUNT_BANNED: {
    kind: 'permission',
    title: 'Account permanently suspended',
    message:
      'This account has been permanently suspended for policy violations. Submit an appeal if you believe this is an error.',
    actionHref: appeal,
    actionLabel: 'Submit an appeal',
    appealEligible: true,
  },
  ACCOUNT_LOCKED: {
    kind: 'auth',
    title: 'Account temporarily locked',
    message:
      'Too many failed sign-in attempts. Reset your password via Email or Phone OTP to unlock your account immediately.',
    actionHref: recovery,
    actionLabel: 'Reset password',
  },
  ACCOUNT_NOT_SETUP: {
    kind: 'auth',
    title: 'Password setup required',
    message:
      'This account was created without a password. Reset your password via Email or Phone OTP to set one and sign in.',
    actionHref: recovery,
    actionLabel: 'Set password',
  },
  ACCOUNT_PENDING_ACTIVATION: {
    kind: 'auth',
    title: 'Account awaiting activation',
    message: 'Complete your account activation using your password setup or Phone OTP recovery.',
    actionHref: recovery,
    actionLabel: 'Activate account',
  },
  ACCOUNT_INACTIVE: {
    kind: 'auth',
    title: 'Self-service account recovery',
    message:
      'This account is not active for password sign-in. Use self-service password or OTP recovery to regain access.',
    actionHref: recovery,
    actionLabel: 'Recover account',
  },
};

const APPOINTMENT_INACTIVE: Refusal = {
  kind: 'auth',
  title: 'Appointment inactive',
  message: 'Your appointment at this facility is no longer active.',
  silent: true,
};

const REFUSALS: Record<string, Refusal> = {
  CREDENTIAL_REQUIRED: {
    kind: 'credential',
    title: 'Credentials required',
    message: 'Your professional licence must be verified before you can open this.',
    actionHref: '/staff-identity',
    actionLabel: 'View credential status',
  },
  PRACTITIONER_ROLE_REQUIRED: {
    kind: 'credential',
    title: 'Select your role',
    message: 'Choose the professional appointment you are working under before continuing.',
    actionHref: '/staff-identity',
    actionLabel: 'Choose your role',
  },
  CLINICAL_PRIVILEGE_REQUIRED: {
    kind: 'permission',
    title: 'Privilege not granted',
    message:
      'This action needs a clinical privilege your appointment does not carry. Ask your clinical lead to grant it.',
  },
  FACILITY_MODULE_DISABLED: {
    kind: 'unavailable',
    title: 'Not enabled at this site',
    message: 'Your facility does not have this module switched on.',
  },
  QUEUE_SCOPE_DENIED: {
    kind: 'scope',
    title: 'Outside your facility',
    message: 'This queue entry belongs to another facility.',
  },
  DOCTOR_FACILITY_MISMATCH: {
    kind: 'scope',
    title: 'Different facility',
    message: 'That clinician works at another facility, so this action is not available here.',
  },
  ASSIGN_SELF_ONLY: {
    kind: 'permission',
    title: 'Not permitted',
    message: 'You can only assign patients in this queue to yourself.',
  },
  CONTRACT_REQUIRED: {
    kind: 'auth',
    title: 'Agreement required',
    message: 'You must accept the platform agreement for your role before using Quenmara.',
    silent: true,
  },
  MFA_ENROLLMENT_REQUIRED: {
    kind: 'auth',
    title: 'Set up two-factor authentication',
    message: 'Your role requires an authenticator app before you can open patient data.',
    actionHref: '/mfa-setup',
    actionLabel: 'Set up two-factor',
  },
  MFA_REQUIRED: {
    kind: 'auth',
    title: 'Extra verification needed',
    message: 'Sign in again and enter a code from your authenticator app to continue.',
    actionHref: '/mfa-setup',
    actionLabel: 'Verify now',
  },
  MFA_STEP_UP_REQUIRED: {
    kind: 'auth',
    title: 'Verification expired',
    message: 'Your two-factor verification has expired. Sign in again to continue.',
    actionHref: '/mfa-setup',
    actionLabel: 'Re-authenticate',
    silent: true,
  },
  MFA_SERVICE_UNAVAILABLE: {
    kind: 'auth',
    title: 'Verification unavailable',
    message: 'Unable to verify two-factor authentication. Please retry shortly.',
    silent: true,
  },
  MFA_FAIL_CLOSED: {
    kind: 'auth',
    title: 'Verification required',
    message:
      'Two-factor authentication is required and could not be verified. Access is denied until MFA is confirmed.',
    silent: true,
  },
  STAFF_ROLE_INACTIVE: APPOINTMENT_INACTIVE,
  PRACTITIONER_INACTIVE: APPOINTMENT_INACTIVE,
};
