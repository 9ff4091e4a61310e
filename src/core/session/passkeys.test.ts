import { passkeyApi } from '@/core/api/endpoints/passkeys';
import { ApiError } from '@/core/api/errors';
import { passkeyAuthenticator } from '@/platform/passkeys';

import { describePasskeyError, getPasskeyAssertion, isPasskeySupported, registerPasskeyOnDevice } from './passkeys';

const isSupported = jest.spyOn(passkeyAuthenticator, 'isSupported').mockReturnValue(true);
const create = jest.spyOn(passkeyAuthenticator, 'create').mockResolvedValue({
  id: 'cred+1=',
  rawId: '',
  type: 'public-key',
  authenticatorAttachment: 'platform',
  clientExtensionResults: {},
  response: {
    clientDataJSON: 'a/b=',
    attestationObject: 'c',
    authenticatorData: '',
    publicKeyAlgorithm: -7,
    transports: [],
  },
});
const get = jest.spyOn(passkeyAuthenticator, 'get').mockResolvedValue({
  id: 'cred',
  rawId: 'cred',
  type: 'public-key',
  clientExtensionResults: {},
  response: { clientDataJSON: 'a', authenticatorData: 'b', signature: 'c+/=' },
});
const askOptions = jest.spyOn(passkeyApi, 'registrationOptions');
const verify = jest.spyOn(passkeyApi, 'registrationVerify').mockResolvedValue('verified');

it('has the device make a passkey and the server verify it', async () => {
  askOptions.mockResolvedValue({
    challengeId: 'c1',
    options: {
      challenge: 'ab+/c==',
      rp: { id: '', name: 'Quenmara' },
      user: { id: 'u+1=', name: 'ada', displayName: 'Ada' },
      pubKeyCredParams: [{ type: 'public-key', alg: -7 }],
      excludeCredentials: [],
    },
  });
  expect(await registerPasskeyOnDevice(`  ${'n'.repeat(80)}`)).toBe('verified');
  expect(create).toHaveBeenCalledWith({
    challenge: 'ab-_c',
    rp: { id: 'quenmara.example', name: 'Quenmara' },
    user: { id: 'u-1', name: 'ada', displayName: 'Ada' },
    pubKeyCredParams: [{ type: 'public-key', alg: -7 }],
    excludeCredentials: [],
  });
  expect(verify).toHaveBeenCalledWith({
    challengeId: 'c1',
    platform: 'android',
    nickname: 'n'.repeat(60),
    response: {
      id: 'cred-1',
      rawId: 'cred-1',
      type: 'public-key',
      authenticatorAttachment: 'platform',
      clientExtensionResults: {},
      response: { clientDataJSON: 'a_b', attestationObject: 'c', publicKeyAlgorithm: -7 },
    },
  });
});

it('says that the codes are lost where a passkey has arrived whose answer has not', async () => {
  verify.mockRejectedValueOnce(new ApiError(0, 'No answer')).mockRejectedValueOnce(new ApiError(400, 'Used already'));
  await expect(registerPasskeyOnDevice('Ward phone', 'u1')).rejects.toMatchObject({ status: 0 });
  create.mockRejectedValueOnce({ error: 'CredentialAlreadyExists' });
  await expect(registerPasskeyOnDevice('Ward phone', 'u1')).rejects.toMatchObject({ kind: 'codes_lost' });
  const [first, second] = verify.mock.calls.slice(-2);
  expect(second).toEqual(first);
});

it('asks for user verification unless the server says otherwise', async () => {
  const response = await getPasskeyAssertion({ challenge: 'a', allowCredentials: [] });
  expect(get).toHaveBeenCalledWith({ challenge: 'a', rpId: 'quenmara.example', userVerification: 'required' });
  expect(response).toMatchObject({ response: { signature: 'c-_' } });
});

it('sends nothing from a device without an authenticator', async () => {
  isSupported.mockImplementation(() => {
    throw new Error('No such module');
  });
  askOptions.mockClear();
  expect(isPasskeySupported()).toBe(false);
  await expect(registerPasskeyOnDevice()).rejects.toMatchObject({ kind: 'not_supported' });
  expect(askOptions).not.toHaveBeenCalled();
});

it.each([
  [{ error: 'UserCancelled' }, null],
  [{ code: 'TimedOut' }, null],
  [{ error: 'NoCredentials' }, 'No Quenmara passkey was found on this device. Sign in with your password instead.'],
  [new ApiError(0, 'No network'), "You're offline. Check your connection and try again."],
  [new ApiError(403, 'Off', 'PASSKEY_STAFF_DISABLED'), "Passkeys aren't available on this device or account."],
  [new ApiError(400, 'That challenge is too old', 'CHALLENGE_EXPIRED'), 'That challenge is too old'],
  [undefined, "That passkey didn't work. Try again, or use your password."],
])('words %o', (failure, words) => {
  expect(describePasskeyError(failure)).toBe(words);
});
