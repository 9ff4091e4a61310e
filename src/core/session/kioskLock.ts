import { create } from 'zustand';

import { useCareStationStore } from '@/core/api/careStation';
import { hashOf } from '@/core/base/hash';
import { fieldsOf, text } from '@/core/base/readers';
import { storedRecord, storedText } from '@/core/base/stored';
import { randomId } from '@/platform/randomId';

import { authStore } from './authStore';

/** By which a PIN is known again, and can't be read. */
interface HiddenPin {
  salt: string;
  hash: string;
}

interface KioskLock {
  /** A patient has the device to themselves: nothing may lead away from the care station. */
  isLocked: boolean;
  /** Chosen when a staff phone was locked; without one the facility's PIN opens it. */
  exitPin?: HiddenPin;
  /** A step-in has opened the device, and only for as long as it lasts. */
  endsWithStepIn: boolean;
}

const OPEN: KioskLock = { isLocked: false, exitPin: undefined, endsWithStepIn: false };

/** It outlives the care station's screen and the app, so that getting rid of either is no way out of the kiosk. */
export const useKioskLock = create(() => OPEN);

export const isKioskLocked = (): boolean => useKioskLock.getState().isLocked;
/** Without a PIN, one that was chosen before goes on; an empty one leaves it to the facility's. */
export const lockKiosk = (pin?: string) =>
  useKioskLock.setState({ isLocked: true, endsWithStepIn: false, ...(pin !== undefined && { exitPin: hide(pin) }) });
export const unlockKiosk = ({ endsWithStepIn = false } = {}) => useKioskLock.setState({ ...OPEN, endsWithStepIn });

/** Whether this is the PIN that was chosen when the phone was locked. */
export function isExitPin(pin: string): boolean {
  const { exitPin } = useKioskLock.getState();
  return exitPin !== undefined && hashOf(exitPin.salt + pin) === exitPin.hash;
}

function hide(pin: string): HiddenPin | undefined {
  const salt = randomId();
  return pin ? { salt, hash: hashOf(salt + pin) } : undefined;
}

const kept = storedRecord('quenmara.kioskLock', readLock, { secure: true });

function readLock(stored: unknown): Pick<KioskLock, 'exitPin'> {
  const { salt, hash } = fieldsOf(fieldsOf(stored).exitPin);
  return { exitPin: text(salt) && text(hash) ? { salt: String(salt), hash: String(hash) } : undefined };
}

/** Tells a start that the lock was on where the secure store has lost it. */
const wasLocked = storedText('quenmara.kioskLocked');

let written = Promise.resolve();
useKioskLock.subscribe(() => {
  written = written.then(async () => {
    const { isLocked, exitPin } = useKioskLock.getState();
    // A care station locks itself at each start.
    const isKept = isLocked && !useCareStationStore.getState().stationToken;
    await Promise.all([kept.set(isKept ? { exitPin } : null), wasLocked.set(isKept ? '1' : null)]);
  });
});

type KeptLock = ReturnType<typeof readLock> | 'lost' | undefined;

export async function readKioskLock(): Promise<KeptLock> {
  const [lock, isMarked] = await Promise.all([kept.get(), wasLocked.get()]);
  return lock ?? (isMarked ? 'lost' : undefined);
}

/** At a start, once it is known who was signed in: a phone that was left to patients is still theirs. */
export function restoreKioskLock(lock: KeptLock): void {
  if (!lock || authStore.getState().status !== 'authenticated') return;
  if (lock === 'lost') void authStore.getState().logout();
  else useKioskLock.setState({ ...OPEN, ...lock, isLocked: true });
}

// Who has stepped in may have walked on into the screens of whoever is signed in.
useCareStationStore.subscribe(({ stationToken, stepIn }) => {
  if (stationToken && !stepIn && useKioskLock.getState().endsWithStepIn) lockKiosk();
});

// Who signs in has shown more than a PIN, and after a sign-out there is no staff screen left to guard.
authStore.subscribe((now, before) => {
  if (before.hydrated && (now.status === 'authenticated') !== (before.status === 'authenticated')) unlockKiosk();
});
