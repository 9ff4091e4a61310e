import { act, renderHook } from '@testing-library/react-native';

import { ApiError } from '@/core/api/errors';
import { passkeyAuthenticator } from '@/platform/passkeys';

import { useAuthStore } from './authStore';
import { runProtected } from './stepUp';
import { usePasskeyManager } from './usePasskeyManager';

/** A server that wants a fresh proof before it renames a passkey. */
const sent: string[] = [];
const answer = (status: number, body: unknown) => new Response(JSON.stringify(body), { status });
const serve = async (url: string, { method, headers, body }: RequestInit) => {
  const path = url.replace(/.*\/api\/v1/, '');
  const token = new Headers(headers).get('Authorization');
  sent.push([method, path, token, body].filter(Boolean).join(' '));
  if (path === '/auth/reauth') return answer(200, { data: { tokens: { accessToken: 'new', refreshToken: 'r' } } });
  if (path === '/passkeys/step-up/options')
    return answer(200, { data: { challengeId: 'c', options: { challenge: 'a' } } });
  if (method === 'GET') return answer(200, { data: { passkeys: [{ id: 'p1', nickname: 'Ward phone' }] } });
  if (token === 'Bearer new') return answer(200, {});
  const error = { code: 'REAUTH_REQUIRED', message: 'Confirm first', mfaRequired: true };
  return answer(403, { success: false, error });
};

beforeEach(() => {
  sent.length = 0;
  global.fetch = jest.fn(serve) as unknown as typeof fetch;
  useAuthStore.setState({ accessToken: 'old', refreshToken: 'r', status: 'authenticated' });
});

it('parks a refused change until the person has confirmed, then makes it once', async () => {
  const { result } = renderHook(() => usePasskeyManager());
  await act(async () => {});
  expect(result.current.passkeys).toMatchObject([{ id: 'p1', nickname: 'Ward phone' }]);

  const renamed = jest.fn();
  await act(async () => {
    expect(await result.current.rename('p1', ` ${'n'.repeat(70)} `, renamed)).toBe('reauth_required');
  });
  expect(result.current).toMatchObject({ reauthRequired: true, reauthMfaRequired: true });

  sent.length = 0;
  const change = `PATCH /passkeys/p1 Bearer new {"nickname":"${'n'.repeat(60)}"}`;
  await act(() => result.current.confirmWithSecret({ totpCode: '123456' }));
  expect(sent).toEqual(['POST /auth/reauth Bearer old {"totpCode":"123456"}', change, 'GET /passkeys Bearer new']);
  expect(renamed).toHaveBeenCalledTimes(1);
  expect(result.current.reauthState).toBe('idle');
});

it('keeps the change parked when the person closes the passkey prompt', async () => {
  jest.spyOn(passkeyAuthenticator, 'isSupported').mockReturnValue(true);
  jest.spyOn(passkeyAuthenticator, 'get').mockRejectedValue({ error: 'UserCancelled' });
  const { result } = renderHook(() => usePasskeyManager({ autoLoad: false }));
  await act(async () => void (await result.current.remove('p1')));
  expect(sent).toEqual(['DELETE /passkeys/p1 Bearer old']);
  await act(async () => expect(await result.current.confirmWithPasskey()).toBe(false));
  expect(result.current.reauthRequired).toBe(true);
  act(() => result.current.cancelReauth());
  expect(result.current.reauthRequired).toBe(false);
});

it('signs nobody in again whose proof is answered after the sign-out, and runs nothing in the next one’s name', async () => {
  useAuthStore.setState({ user: { userId: 'u1' } });
  const { result } = renderHook(() => usePasskeyManager({ autoLoad: false }));
  await act(async () => void (await result.current.remove('p1')));
  const proof = result.current.confirmWithSecret({ password: 'secret' });
  const next = { accessToken: 'next', refreshToken: 'r', user: { userId: 'u2' } };
  act(() => useAuthStore.setState(next));
  await act(() => expect(proof).rejects.toThrow('You have signed out.'));
  expect(useAuthStore.getState()).toMatchObject(next);
  expect(sent.filter((call) => call.startsWith('DELETE'))).toEqual(['DELETE /passkeys/p1 Bearer old']);
});

describe('runProtected', () => {
  const refusal = new ApiError(403, 'Confirm first', 'REAUTH_REQUIRED');

  it("doesn't do again what was done, when only what follows was refused", async () => {
    const action = jest.fn(async () => 'added');
    const then = jest.fn().mockRejectedValueOnce(refusal);
    const park = jest.fn();
    expect(await runProtected(action, then, {}, park)).toBe('reauth_required');
    await park.mock.calls[0][0]();
    expect(action).toHaveBeenCalledTimes(1);
    expect(then).toHaveBeenLastCalledWith('added');
  });

  it('only tells of the confirmation where a replay is not wanted', async () => {
    const action = jest.fn().mockRejectedValue(refusal);
    const onConfirmed = jest.fn();
    const park = jest.fn();
    await runProtected(action, undefined, { replay: false, onConfirmed }, park);
    await park.mock.calls[0][0]();
    expect(action).toHaveBeenCalledTimes(1);
    expect(onConfirmed).toHaveBeenCalled();
  });
});
