/** Who the care station speaks as: on a staff phone whoever is signed in, on a station device itself or who has stepped in. */
import { getActiveStepIn, useCareStationStore } from '@/core/api/careStation';
import { careStationIntakeApi } from '@/core/api/endpoints/careStations';
import { intakeApi } from '@/core/api/endpoints/intake';
import { authStore, scopeOf } from '@/core/session/authStore';
import { toast } from '@/ui/toast';

import type { Station } from './station';

export const isStationDevice = (): boolean => !!useCareStationStore.getState().stationToken;
export const useIsStationDevice = (): boolean => useCareStationStore(({ stationToken }) => !!stationToken);

/** Asked anew for each call: a registration can be revoked at any time. */
export const intakeCalls = () => (isStationDevice() ? careStationIntakeApi : intakeApi);

/** At a kiosk a step-in is for the one action that asked for it: what the patient does meanwhile is their own. */
export function hasStaffIdentity(station: Station): boolean {
  const { mode, isForStaff } = station.get();
  return !isStationDevice() || ((mode === 'assisted' || isForStaff) && getActiveStepIn() !== null);
}

/**
 * Whether staff can answer for an action. If not, the caller stops, and `retry` runs once somebody has stepped in; it
 * gives the end of its work.
 */
export function requireStepIn(station: Station, retry: () => unknown): boolean {
  if (hasStaffIdentity(station)) return true;
  station.set({ pendingAction: retry, sheet: 'stepIn' });
  toast.error('Step in with your name and PIN to continue');
  return false;
}

export const askForStaff = (station: Station): void =>
  station.set({ pendingAction: null, sheet: isStationDevice() ? 'stepIn' : 'unlock' });

/** Runs what somebody has stepped in for at the kiosk. Nothing of theirs is left with the patient after it. */
export async function runForStaff(station: Station, action: () => unknown): Promise<void> {
  const stepIn = getActiveStepIn();
  station.set({ isForStaff: true });
  const work = action();
  station.set({ isForStaff: false });
  await Promise.allSettled([work]);
  if (station.get().mode === 'kiosk' && getActiveStepIn() === stepIn) useCareStationStore.getState().lock();
}

/** For a write of several steps: what it gives fails once another person would answer for the next. */
export function inOneHand(): () => void {
  const hand = () => getActiveStepIn()?.accessToken ?? scopeOf(authStore.getState());
  const first = hand();
  return () => {
    if (hand() !== first)
      throw new Error('Somebody else has taken over since. See what was saved, and send the rest again.');
  };
}
