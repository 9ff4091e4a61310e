import { create } from 'zustand';

import { authStore } from './authStore';

interface KioskLock {
  /** A patient has the device to themselves: nothing may lead away from the care station. */
  isLocked: boolean;
  /** Chosen when a staff phone was locked. It is never stored or sent, and ends with the app. */
  exitPin: string;
}

const OPEN: KioskLock = { isLocked: false, exitPin: '' };

/** It outlives the care station's screen, so that getting rid of the screen is no way out of the kiosk. */
export const useKioskLock = create(() => OPEN);

export const isKioskLocked = (): boolean => useKioskLock.getState().isLocked;
export const lockKiosk = (exitPin = useKioskLock.getState().exitPin) =>
  useKioskLock.setState({ isLocked: true, exitPin });
export const unlockKiosk = () => useKioskLock.setState(OPEN);

// Who signs in has shown more than a PIN, and after a sign-out there is no staff screen left to guard.
authStore.subscribe((now, before) => {
  if (before.hydrated && (now.status === 'authenticated') !== (before.status === 'authenticated')) unlockKiosk();
});
