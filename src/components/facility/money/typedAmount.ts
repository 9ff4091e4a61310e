import { readAmount, valueOf, withoutSign } from '@/core/rules/typed';

/** Naira to the kobo, "₦20,000" too; nothing for a blank, or for what is no amount. */
export const typedAmount = (typed: string): number | undefined =>
  valueOf(readAmount(withoutSign(typed), { comma: 'thousands' }));
