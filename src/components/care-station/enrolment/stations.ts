import { readCareStation, useCareStationStore, type CareStation } from '@/core/api/careStation';
import { careStationApi } from '@/core/api/endpoints/careStations';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { useAuthStore } from '@/core/session/authStore';
import { ensurePushPermission } from '@/core/session/push';
import { haptic } from '@/ui/haptic';

export const CARE_STATION_ADMIN_ROLES = [
  'clinic_admin',
  'hospital_admin',
  'pharmacy_admin',
  'care_home_admin',
  'lab_admin',
  'rad_admin',
  'admin',
  'super_admin',
];

export const canManageCareStations = (role: string | null | undefined): boolean =>
  CARE_STATION_ADMIN_ROLES.includes(role ?? '');

export const NOT_ADDED = 'Could not add the station.';
export const NOT_REGISTERED = 'Could not register this device.';

export const loadStations = async (): Promise<CareStation[]> =>
  listOf(await careStationApi.list())
    .filter((station) => text(fieldsOf(station).stationId))
    .map(readCareStation);

/** The code is given once, and kept nowhere. */
export interface NewStation {
  name: string;
  enrollmentCode: string;
}

export async function createStation(name: string): Promise<NewStation> {
  const answer = fieldsOf(await careStationApi.create(name));
  const enrollmentCode = text(answer.enrollmentCode);
  if (!enrollmentCode) throw new Error(NOT_ADDED);
  return { name: text(fieldsOf(answer.station).name, answer.name) ?? name, enrollmentCode };
}

/** From here on the device is nobody's own, so the administrator's session ends with it. */
export async function enrolThisDevice(code: string): Promise<void> {
  const answer = fieldsOf(await careStationApi.enroll(code));
  const stationToken = text(answer.stationToken);
  if (!stationToken) throw new Error(NOT_REGISTERED);
  await useCareStationStore.getState().registerDevice(stationToken, readCareStation(answer.station));
  haptic.success();
  // It calls to the bench while it sleeps; with nobody signed in, nothing else asks whether it may.
  void ensurePushPermission();
  await useAuthStore.getState().logout();
}
