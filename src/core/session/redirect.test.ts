import { consumePostAuthRedirect, getPostAuthRedirect, setPostAuthRedirect } from '@/core/session/redirect';

test('the place to open after sign-in is given out once, and is never the way in', () => {
  setPostAuthRedirect('/queue');
  expect(getPostAuthRedirect()).toBe('/queue');
  expect([consumePostAuthRedirect(), consumePostAuthRedirect()]).toEqual(['/queue', null]);
  setPostAuthRedirect('/queue');
  setPostAuthRedirect('/(auth)/register');
  expect(consumePostAuthRedirect()).toBeNull();
});
