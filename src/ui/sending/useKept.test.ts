import { useAuthStore } from '@/core/session/authStore';

test('what was typed outlasts the first news of its session', async () => {
  useAuthStore.setState({ user: { id: 'nurse' } });
  // The first screen loads it, when somebody is signed in already.
  const { keptFor } = await import('./useKept');
  const typed = keptFor('note', () => ({}));
  useAuthStore.setState({ accessToken: 'renewed' });
  expect(keptFor('note', () => ({}))).toBe(typed);
});
