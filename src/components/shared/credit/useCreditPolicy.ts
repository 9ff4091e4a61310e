import { facilityProfileApi } from '@/core/api/endpoints/facilityAdmin';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { normalizePayLaterFeeConfig, type PayLaterFeeConfig } from '@/core/rules/pricing/payLater';
import type { Choice } from '@/ui/fields/Choices';

/** How far a facility lets a bill be left to its credit book. */
export interface CreditPolicy {
  credit: boolean;
  /** Never without `credit`. */
  payLater: boolean;
  fee: PayLaterFeeConfig;
  /** Until then nothing is offered, but nothing is disabled either. */
  isKnown: boolean;
  /** Reads it again, after that has failed. */
  retry?: () => unknown;
}

export type CreditMethod = 'credit' | 'pay_later';

/** Closed until the facility's profile says otherwise, and when that can't be read. */
export function useCreditPolicy(facilityId: string): CreditPolicy {
  const load = async () => readCreditPolicy(await facilityProfileApi.get(facilityId));
  const { data, error, reload } = useLoad(facilityId || null, load);
  return data ?? { ...NO_CREDIT, isKnown: false, retry: error ? reload : undefined };
}

export function readCreditPolicy(profile: unknown): CreditPolicy {
  const { creditEnabled, payLaterAllowed, payLaterFee } = fieldsOf(profile);
  const credit = creditEnabled === true;
  return {
    credit,
    payLater: credit && payLaterAllowed === true,
    fee: normalizePayLaterFeeConfig(payLaterFee),
    isKnown: true,
  };
}

export const NO_CREDIT = readCreditPolicy(undefined);

export const isCreditMethod = (method: string): method is CreditMethod => method === 'credit' || method === 'pay_later';

/** Every way of paying now is offered; the two of paying later only as the policy allows. */
export const offers = (policy: CreditPolicy, method: string): boolean =>
  method === 'credit' ? policy.credit : method !== 'pay_later' || policy.payLater;

const CREDIT_METHODS: Choice<CreditMethod>[] = [
  { value: 'credit', label: 'Credit' },
  { value: 'pay_later', label: 'Pay Later' },
];

export const creditMethodsOf = (policy: CreditPolicy) => CREDIT_METHODS.filter(({ value }) => offers(policy, value));

/** Why a way of paying later is missing, if one is. */
export function policyNote({ credit, payLater, isKnown, retry }: CreditPolicy): string | undefined {
  if (retry) return 'The billing policy could not be read, so nothing can be left to credit.';
  if (payLater || !isKnown) return undefined;
  return `${credit ? '' : 'Credit / '}Pay-Later is disabled in facility billing policy.`;
}
