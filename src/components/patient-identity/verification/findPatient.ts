import { apiClient } from '@/core/api/client';
import { aiIntakeApi } from '@/core/api/endpoints/intake';
import { fieldsOf, listOf } from '@/core/base/readers';

import { readChallenge, readLookedUpPatient, type LookedUpPatient, type PatientLookupChallenge } from './lookup';

export interface Finding {
  accounts?: LookedUpPatient[];
  challenge?: PatientLookupChallenge;
}

/** Support staff have no patient before them who could answer a challenge: they pick an account from a list. */
export async function searchAccounts(typed: string): Promise<Finding> {
  const rows = listOf(await apiClient.get('/support/cs/users/lookup', contactIn(typed) ?? { name: typed }));
  const patients = rows.filter((row) => (fieldsOf(row).role || 'patient') === 'patient');
  return { accounts: patients.map(readLookedUpPatient).filter(({ userId }) => userId) };
}

/** Also sends the patient a code by SMS. */
export async function openChallenge(typed: string): Promise<Finding> {
  const who = contactIn(typed) ?? { mrn: typed };
  return { challenge: readChallenge(await aiIntakeApi.lookupChallenge({ ...who, mode: 'assisted', sendOtp: true })) };
}

function contactIn(typed: string): { email: string } | { phone: string } | undefined {
  if (typed.includes('@')) return { email: typed.toLowerCase() };
  return /^[+\d][\d\s-]{6,}$/.test(typed) ? { phone: typed.replace(/[\s-]/g, '') } : undefined;
}
