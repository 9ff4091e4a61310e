import { getErrorCode, getErrorMessage } from '@/core/api/errors';
import { labelOf } from '@/core/rules/words';
import { compact } from '@/ui/useFields';

export interface RegistrationError {
  kind: 'lookup_required' | 'suspended' | 'error';
  code?: string;
  message: string;
}

const KINDS = {
  LOOKUP_VERIFICATION_REQUIRED: 'lookup_required',
  ACCOUNT_SUSPENDED: 'suspended',
  ACCOUNT_BANNED: 'suspended',
} as const;

export function classifyWalkInRegisterError(failure: unknown): RegistrationError {
  const code = getErrorCode(failure);
  const message = getErrorMessage(failure, 'Could not register walk-in patient');
  return { kind: labelOf(KINDS, code, 'error' as const), code, message };
}

export const buildCareStationVerifyRoute = (phone: string, patientName: string) =>
  ({ pathname: '/care-station', params: compact<Record<string, string>>({ phone, patientName }) }) as const;

/** Looser than for an account: a walk-in may give none, or a landline. */
export const isUsablePhone = (phone: string): boolean =>
  !phone.trim() || /^\+?\d{7,15}$/.test(phone.replace(/[\s().-]/g, ''));
