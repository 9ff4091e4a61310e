import { useAuthStore } from '@/core/session/authStore';

import { moveTo } from './moveTo';

/** The session ends and the sign-in screen opens at once; done when the server has been told, which can take long. */
export async function signOutToLogin(): Promise<void> {
  const signedOut = useAuthStore.getState().logout();
  moveTo('/(auth)/login');
  await signedOut;
}
