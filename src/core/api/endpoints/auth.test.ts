/*
 * Checks how the two phone code calls turn differing server envelopes into one fixed result, with
 * fetch stubbed to give a chosen answer.
 */
import { authApi } from './auth';

const answer = (envelope: object) => {
  globalThis.fetch = async () => new Response(JSON.stringify(envelope));
};

test('a code counts as sent unless the server says otherwise', async () => {
  answer({ data: { otp: '1234' }, message: 'Sent' });
  expect(await authApi.sendPhoneOtp('0803')).toEqual({ success: true, message: 'Sent', otp: '1234' });
  // Here data is a bare string without fields, so both codes are read from beside it.
  answer({ data: 'ok', otp: '1234', devOtp: '5678' });
  expect(await authApi.sendPhoneOtp('0803')).toEqual({ success: true, otp: '1234', devOtp: '5678' });
});

test('an answered check is not yet a verified phone', async () => {
  answer({ success: true, data: { verified: false } });
  expect((await authApi.verifyPhoneOtp('0803', '1234')).verified).toBe(false);
  answer({ success: true, tempToken: 't' });
  expect(await authApi.verifyPhoneOtp('0803', '1234')).toEqual({ verified: true, tempToken: 't' });
});
