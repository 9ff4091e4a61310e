import type { Href } from 'expo-router';

import { useAuthStore } from '@/core/session/authStore';

import { moveTo } from '../navigation/moveTo';

/** The session ends and the next screen opens at once; done when the server has been told, which can take long. */
export async function signOutTo(href: Href): Promise<void> {
  const signedOut = useAuthStore.getState().logout();
  moveTo(href);
  await signedOut;
}

export const signOutToLogin = () => signOutTo('/(auth)/login');
