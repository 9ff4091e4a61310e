import { fieldsOf } from '@/core/base/readers';
import { naira } from '../money';
import { lenientNumber } from '../numbers';

/** What to say when a wallet refuses to pay because part of its balance is held; null for any other failure. */
export function frozenFundsMessage(failure: unknown): string | null {
  const { status, code, data } = fieldsOf(failure);
  if (status !== 402 || code !== 'FUNDS_FROZEN') return null;
  const { frozenAmount, availableBalance } = fieldsOf(data);
  const held = lenientNumber(frozenAmount);
  const spendable = lenientNumber(availableBalance);
  return Number.isFinite(held) && Number.isFinite(spendable)
    ? `${naira(held)} of your balance is on hold pending a payment dispute. You can spend ${naira(spendable)} right now.`
    : 'Part of your balance is on hold pending a payment dispute.';
}
