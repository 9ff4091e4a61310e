/*
 * Pins down the message for a payment refused over held funds. It names amounts only when both can
 * be read, and a number sent as text counts as readable.
 */
import { ApiError } from '@/core/api/errors';
import { frozenFundsMessage } from './frozenFunds';

const refused = (status: number, code: string, data?: unknown) => new ApiError(status, 'Refused', code, data);

test('says what is held and what can be spent, as far as the server told', () => {
  expect(
    frozenFundsMessage(refused(402, 'FUNDS_FROZEN', { frozenAmount: '1500000', availableBalance: 250000.5 })),
  ).toBe('₦1,500,000 of your balance is on hold pending a payment dispute. You can spend ₦250,000.5 right now.');
  expect(frozenFundsMessage(refused(402, 'FUNDS_FROZEN', { frozenAmount: 5 }))).toBe(
    'Part of your balance is on hold pending a payment dispute.',
  );
  // Status and code must both match, so each of the first two has one half wrong; the last two
  // carry neither.
  const others = [refused(402, 'OTHER'), refused(400, 'FUNDS_FROZEN'), null, 'FUNDS_FROZEN'];
  expect(others.map(frozenFundsMessage)).toEqual([null, null, null, null]);
});
