import { create } from 'zustand';

import { useCareStationStore } from '@/core/api/careStation';
import { singleFlight } from '@/core/api/singleFlight';
import { within } from '@/core/base/within';
import { isInForeground } from '@/platform/foreground';

import { useAuthStore } from './authStore';
import { useCareMode } from './careMode';
import { comeBack, readLeftAt, startAgain } from './idle';
import { lockKiosk, readKioskLock, restoreKioskLock } from './kioskLock';
import { preferenceStorage } from './storage';

/** A stored session that can't be read keeps nobody waiting for longer. */
const PATIENCE_MS = 6_000;

interface Awake {
  /** Whether it is known who uses this device: nothing is shown before. */
  isAwake: boolean;
  theme?: string;
}

export const useAwake = create<Awake>(() => ({ isAwake: false }));

/** Reads what the device has kept of its user, whenever the app is opened. */
export const wake = singleFlight(async () => {
  if (useAwake.getState().isAwake) {
    // Android may close the app and keep its script: hours later, somebody else may open it.
    if (isInForeground()) comeBack();
    return;
  }
  const known = Promise.allSettled([wakeSession(), wakeTheme()]);
  await within(PATIENCE_MS, known, () => new Error('The device does not answer.')).catch(() => {});
  useAwake.setState({ isAwake: true });
});

/** Whoever was signed in goes on, unless they were away for long; a device that was left to patients is still theirs. */
async function wakeSession(): Promise<void> {
  // Known before the session is: where the device is slow, no patient sees what is for staff meanwhile.
  const [leftAt, lock] = await Promise.all([readLeftAt(), readKioskLock(), useCareStationStore.getState().hydrate()]);
  await useAuthStore.getState().hydrate();
  startAgain(leftAt);
  restoreKioskLock(lock);
  // An enrolled device starts as a kiosk, whoever is signed in on it: else a restart would be the way out.
  if (useCareStationStore.getState().stationToken) lockKiosk();
  // The modes of their work decide on which tab they land.
  await useCareMode.getState().recall();
}

/** Read later, it would change the colours of what is on show. */
async function wakeTheme(): Promise<void> {
  useAwake.setState({ theme: await preferenceStorage.getThemePreference() });
}

/** Kept here, too: the app may be opened again without a new start. */
export function chooseTheme(theme: string): void {
  useAwake.setState({ theme });
  void preferenceStorage.setThemePreference(theme);
}
