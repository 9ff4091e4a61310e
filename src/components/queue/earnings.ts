import { doctorApi } from '@/core/api/endpoints/doctors';
import { fieldsOf, text } from '@/core/base/readers';
import { firstDefined } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';

export interface DoctorEarnings {
  today: number | null;
  total: number | null;
  pending: number | null;
  currency: string;
}

export async function loadDoctorEarnings(): Promise<DoctorEarnings> {
  const answer = await doctorApi.earnings();
  return {
    today: pickNumber(answer, 'today', 'todayTotal', 'earningsToday', 'todayEarnings', 'todayNet'),
    total: pickNumber(answer, 'total', 'totalEarnings', 'balance', 'net'),
    pending: pickNumber(answer, 'pending', 'pendingPayout'),
    currency: text(fieldsOf(answer).currency) ?? 'NGN',
  };
}

/** The figure under the first name that the record has at all: a null there means "none", not "look further". */
export const pickNumber = (record: unknown, ...names: string[]): number | null =>
  finiteNumber(firstDefined(...names.map((name) => fieldsOf(record)[name])));
