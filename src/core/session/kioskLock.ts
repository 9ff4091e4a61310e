import { create } from 'zustand';

import { useCareStationStore } from '@/core/api/careStation';

import { authStore } from './authStore';

interface KioskLock {
  /** A patient has the device to themselves: nothing may lead away from the care station. */
  isLocked: boolean;
  /** Chosen when a staff phone was locked. It is never stored or sent, and ends with the app. */
  exitPin: string;
  /** A step-in has opened the device, and only for as long as it lasts. */
  endsWithStepIn: boolean;
}

const OPEN: KioskLock = { isLocked: false, exitPin: '', endsWithStepIn: false };

/** It outlives the care station's screen, so that getting rid of the screen is no way out of the kiosk. */
export const useKioskLock = create(() => OPEN);

export const isKioskLocked = (): boolean => useKioskLock.getState().isLocked;
export const lockKiosk = (exitPin = useKioskLock.getState().exitPin) =>
  useKioskLock.setState({ isLocked: true, exitPin, endsWithStepIn: false });
export const unlockKiosk = ({ endsWithStepIn = false } = {}) => useKioskLock.setState({ ...OPEN, endsWithStepIn });

// Who has stepped in may have walked on into the screens of whoever is signed in.
useCareStationStore.subscribe(({ stationToken, stepIn }) => {
  if (stationToken && !stepIn && useKioskLock.getState().endsWithStepIn) lockKiosk();
});

// Who signs in has shown more than a PIN, and after a sign-out there is no staff screen left to guard.
authStore.subscribe((now, before) => {
  if (before.hydrated && (now.status === 'authenticated') !== (before.status === 'authenticated')) unlockKiosk();
});
