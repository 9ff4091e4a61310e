import { useShallow } from 'zustand/react/shallow';

import { useAuthStore } from './authStore';

/** Who is signed in, and the ways to sign in and out; the tokens stay in the store. */
export const useAuth = () =>
  useAuthStore(
    useShallow((session) => ({
      user: session.user,
      status: session.status,
      hydrated: session.hydrated,
      isAuthenticated: session.status === 'authenticated' && Boolean(session.accessToken),
      mfaPending: session.mfaPending,
      error: session.error,
      login: session.login,
      verifyMfa: session.verifyMfa,
      verifyRecoveryCode: session.verifyRecoveryCode,
      signInWithPasskey: session.signInWithPasskey,
      verifyMfaWithPasskey: session.verifyMfaWithPasskey,
      register: session.register,
      logout: session.logout,
    })),
  );
