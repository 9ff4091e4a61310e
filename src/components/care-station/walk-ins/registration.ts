import { getErrorCode, getErrorMessage } from '@/core/api/errors';
import { labelOf } from '@/core/rules/words';
import { compact } from '@/ui/sending/useFields';

import type { Arrival } from './arrival';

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

/** What was told at the desk goes along: nobody is asked twice, and an emergency stays one. */
export const buildCareStationVerifyRoute = (phone: string, patientName: string, told: Partial<Arrival> = {}) => {
  const { age, gender, complaint, triage = 'routine' } = told;
  const facts = { phone, patientName, age, gender, complaint, triage: triage === 'routine' ? '' : triage };
  return { pathname: '/care-station', params: compact<Record<string, string>>(facts) } as const;
};

/** Looser than for an account: a walk-in may give none, or a landline. */
export const isUsablePhone = (phone: string): boolean =>
  !phone.trim() || /^\+?\d{7,15}$/.test(phone.replace(/[\s().-]/g, ''));
