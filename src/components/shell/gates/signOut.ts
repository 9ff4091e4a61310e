import type { Href } from 'expo-router';

import { isRefusedForGood } from '@/core/api/queuedAction';
import { syncQueue } from '@/core/api/syncQueue';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { plural } from '@/core/rules/words';
import { toast } from '@/ui/toast';

import { moveTo } from '../navigation/moveTo';

/** The session ends and the next screen opens at once; done when the server has been told, which can take long. */
export async function signOutTo(href: Href): Promise<void> {
  const signedOut = useAuthStore.getState().logout();
  moveTo(href);
  await signedOut;
}

export const signOutToLogin = () => signOutTo('/(auth)/login');

/** The person's own press on "Sign out": with it go their writes that the server refused for good, and no others. */
export const signOut = () => givingUpRefused(signOutToLogin);

/** The same, for where the route guard says which screen comes next. */
export const signOutInPlace = () => givingUpRefused(useAuthStore.getState().logout);

async function givingUpRefused(leave: () => Promise<void>): Promise<void> {
  const userId = userIdOf(useAuthStore.getState().user);
  const unsent = syncQueue.getState().actions.filter((action) => !isRefusedForGood(action)).length;
  // Nobody else sees them, so whoever takes over would miss them.
  if (unsent)
    toast.warning(
      `${plural(unsent, 'record')} not sent yet: kept on this device until you sign in here again. Tell whoever takes over.`,
    );
  await Promise.all([leave(), userId && syncQueue.removeOwned(userId, isRefusedForGood)]);
}
