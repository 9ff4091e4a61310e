/*
 * Runs the biometric vault against mocked hardware, prompt and network, while stored values are
 * written and read back through the app's own storage objects. Each test saves a session first and
 * then checks what may come back into tokenStorage, and after which kind of prompt.
 */
import { biometrics } from '@/platform/biometrics';

import {
  biometricStorage,
  checkBiometricAvailability,
  disableBiometricLogin,
  enableBiometricLogin,
  lockSessionForBiometric,
  saveBiometricSession,
  tryBiometricUnlock,
} from './biometricVault';
import { tokenStorage } from './storage';

const tokens = { accessToken: 'a', refreshToken: 'r' };
const fresh = { accessToken: 'a2', refreshToken: 'r2' };
const confirm = jest.spyOn(biometrics, 'confirm');
const signIn = jest.fn();

beforeEach(async () => {
  // Clears the running session only; what the vault holds isn't touched here, so each test calls
  // save for itself.
  await tokenStorage.clear();
  jest.spyOn(biometrics, 'hasHardware').mockResolvedValue(true);
  jest.spyOn(biometrics, 'isEnrolled').mockResolvedValue(true);
  jest.spyOn(biometrics, 'kinds').mockResolvedValue(['fingerprint']);
  confirm.mockReset().mockResolvedValue(true);
  // A sign-in fails unless a test queues an answer, which makes the fallback to the vault's tokens
  // the default.
  global.fetch = signIn.mockReset().mockRejectedValue(new Error('No network'));
});

const save = () => saveBiometricSession({ tokens, user: { userId: 'u1', email: 'ada@example.com' }, password: 'pw' });

it('puts the session behind the prompt, and brings it back', async () => {
  await save();
  await tokenStorage.setTokens('a', 'r');
  expect(await lockSessionForBiometric()).toBe(true);
  expect(await tokenStorage.getAccessToken()).toBeUndefined();

  confirm.mockResolvedValueOnce(false);
  expect((await tryBiometricUnlock()).unlocked).toBe(false);
  expect(confirm).toHaveBeenLastCalledWith('Unlock with Fingerprint');
  expect((await tryBiometricUnlock()).unlocked).toBe(true);
  expect(await tokenStorage.getAccessToken()).toBe('a');
});

it('signs in anew after a sign-out, or else with the former tokens', async () => {
  await save();
  await biometricStorage.setSessionLoggedOut(true);
  signIn.mockResolvedValueOnce(new Response(JSON.stringify({ data: { tokens: fresh } })));
  expect((await tryBiometricUnlock()).unlocked).toBe(true);
  expect(await tokenStorage.getAccessToken()).toBe('a2');

  await tokenStorage.clear();
  // No answer is queued this time, so the second sign-in fails and the vault's tokens are used,
  // which the first unlock has replaced with a2.
  await biometricStorage.setSessionLoggedOut(true);
  expect((await tryBiometricUnlock()).unlocked).toBe(true);
  expect(signIn).toHaveBeenCalledTimes(2);
  expect(await tokenStorage.getAccessToken()).toBe('a2');
});

it('keeps nothing for a person who wants none of it, until they do', async () => {
  await save();
  await disableBiometricLogin();
  // The opt-out outlives the clearing, so this save returns before it writes anything.
  await save();
  expect(await biometricStorage.hasVaultSession()).toBe(false);
  await tokenStorage.setTokens('a', 'r');
  await enableBiometricLogin('ada@example.com');
  expect(await biometricStorage.getVaultTokens()).toEqual(tokens);
});

it("offers nothing while nobody's finger is known to the device", async () => {
  await save();
  // Hardware without an enrolled finger: the session is kept, but isOffered yields false and the
  // unlock ends before it prompts.
  jest.spyOn(biometrics, 'isEnrolled').mockResolvedValue(false);
  expect(await checkBiometricAvailability()).toMatchObject({ available: true, enrolled: false, label: 'Biometrics' });
  expect((await tryBiometricUnlock()).unlocked).toBe(false);
  expect(confirm).not.toHaveBeenCalled();
});
