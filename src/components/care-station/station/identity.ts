/** Who the care station speaks as: on a staff phone whoever is signed in, on a station device itself or who has stepped in. */
import { getActiveStepIn, useCareStationStore } from '@/core/api/careStation';
import { careStationIntakeApi } from '@/core/api/endpoints/careStations';
import { intakeApi } from '@/core/api/endpoints/intake';
import { toast } from '@/ui/toast';

import type { Station } from './station';

export const isStationDevice = (): boolean => !!useCareStationStore.getState().stationToken;
export const useIsStationDevice = (): boolean => useCareStationStore(({ stationToken }) => !!stationToken);

/** Asked anew for each call: a registration can be revoked at any time. */
export const intakeCalls = () => (isStationDevice() ? careStationIntakeApi : intakeApi);

export const hasStaffIdentity = (): boolean => !isStationDevice() || getActiveStepIn() !== null;

/** Whether staff can answer for an action. If not, the caller stops, and `retry` runs once somebody has stepped in. */
export function requireStepIn(station: Station, retry: () => void): boolean {
  if (hasStaffIdentity()) return true;
  station.set({ pendingAction: retry, sheet: 'stepIn' });
  toast.error('Step in with your name and PIN to continue');
  return false;
}

export const askForStaff = (station: Station): void =>
  station.set({ pendingAction: null, sheet: isStationDevice() ? 'stepIn' : 'unlock' });

/** Staff who stepped in for one action at the kiosk leave nothing of theirs with the patient. */
export function leavePatientAlone(station: Station): void {
  if (station.get().mode === 'kiosk') useCareStationStore.getState().lock();
}
