import { authStore } from '@/core/session/authStore';
import { isKioskLocked } from '@/core/session/kioskLock';
import { userIdOf } from '@/core/session/sessionUser';

/**
 * Tells later whether who is here now still is. Words about a patient are for who pressed: not for the next person, nor
 * for whoever a kiosk is left to. What is pressed signed out is about nobody, and may be the sign-in itself.
 */
export function audience(): () => boolean {
  const now = () => userIdOf(authStore.getState().user);
  const [person, wasKiosk] = [now(), isKioskLocked()];
  return () => (person === undefined || now() === person) && (wasKiosk || !isKioskLocked());
}
