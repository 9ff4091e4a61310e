import { ApiError } from '@/core/api/errors';
import { useAuthStore } from './authStore';
import { switchAccountEnvironment } from './switchAccountEnvironment';

beforeEach(() => {
  globalThis.fetch = jest.fn().mockRejectedValue(new Error('offline'));
  useAuthStore.setState({ status: 'authenticated', accessToken: 'a', user: { userId: 'u1', is_sandbox: true } });
});

test('the session follows the server’s answer', async () => {
  const postEnvironment = jest.fn().mockResolvedValue({ data: { is_sandbox: false } });
  const switched = await switchAccountEnvironment('live', { postEnvironment });
  expect(switched).toEqual({ mode: 'live', is_sandbox: false, sandboxLockedByAdmin: false });
  expect(useAuthStore.getState()).toMatchObject({ effectiveEnvironment: 'live', user: { is_sandbox: false } });
  expect(localStorage.getItem('quenmara.environmentOverride')).toBe('live');
});

test('a refusal by an administrator’s lock is noted on the record', async () => {
  const refusal = new ApiError(403, 'Locked', 'SANDBOX_LOCKED_BY_ADMIN');
  const postEnvironment = jest.fn().mockRejectedValue(refusal);
  await expect(switchAccountEnvironment('live', { postEnvironment })).rejects.toBe(refusal);
  expect(useAuthStore.getState().user).toMatchObject({ is_sandbox: true, sandboxLockedByAdmin: true });
});

test('an answer that comes after its asker has left leaves the next person as they are', async () => {
  const next = { userId: 'u2', is_sandbox: true };
  await switchAccountEnvironment('live', { postEnvironment: async () => useAuthStore.setState({ user: next }) });
  expect(useAuthStore.getState().user).toBe(next);
});
