import { type Href, router } from 'expo-router';

import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { useAction } from '@/ui/useAction';

import { GoTo } from './GoTo';

/** For who is signed in and was asked to register: the one or the other. */
export function SignOutFirst({ registration }: { registration: Href }) {
  const logout = useAuthStore((session) => session.logout);
  const { run, busy } = useAction();
  const signOut = () =>
    run('sign out', async () => {
      await logout();
      // Signed out, this block may be gone already.
      router.replace(registration);
    });
  return (
    <>
      <Button label="Sign Out & Continue Registration" loading={busy()} onPress={signOut} />
      <GoTo label="Return to Dashboard" href="/(tabs)" variant="outline" />
    </>
  );
}
