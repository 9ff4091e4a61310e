/*
 * Checks whose credentials the care station calls carry, by stubbing fetch and noting each
 * request's Authorization header and whether X-Care-Station is set. Each test starts on a
 * registered station with Ada stepped in and a session token configured, so the noted bearer shows
 * which of the three was used.
 */
import { useCareStationStore } from '@/core/api/careStation';
import { apiClient } from '@/core/api/client';
import { careStationApi, careStationIntakeApi, intakeEmergencyStepInApi } from './careStations';

const { registerDevice, clearStation, setStepIn, lock } = useCareStationStore.getState();
const sent: { who: string | null; isStation: boolean }[] = [];

beforeEach(async () => {
  sent.length = 0;
  globalThis.fetch = async (_url, init) => {
    const headers = new Headers(init?.headers);
    sent.push({ who: headers.get('Authorization'), isStation: headers.has('X-Care-Station') });
    return new Response('{}');
  };
  apiClient.configure({ getAccessToken: () => 'session' });
  await registerDevice('station', { stationId: 's-1', name: 'Front desk', facilityId: 'f-1', status: 'active' });
  setStepIn({ accessToken: 'ada', staff: { name: 'Ada' } });
});
afterEach(clearStation);

test('a patient is served by the station, clinical steps are the work of who has stepped in', async () => {
  await careStationIntakeApi.createWalkIn({ patientName: 'Kola', startAiIntake: true, triageCategory: 'routine' });
  await careStationIntakeApi.walkInVitals('w-1', {});
  await intakeEmergencyStepInApi.get('w-1');
  expect(sent.map(({ who }) => who)).toEqual(['Bearer station', 'Bearer ada', 'Bearer ada']);
  expect(sent.every(({ isStation }) => isStation)).toBe(true);

  lock();
  await expect(careStationIntakeApi.walkInSend('w-1')).rejects.toMatchObject({ code: 'STAFF_STEP_IN_REQUIRED' });
  // Still the three from before the lock: the refused call never reached fetch.
  expect(sent).toHaveLength(3);
});

test('the measurement token is asked for by the station, or by who is signed in on a phone', async () => {
  await careStationApi.requestBleToken();
  // With the station token gone, the same method turns to apiClient and so to the session token.
  await clearStation();
  await careStationApi.requestBleToken();
  expect(sent).toEqual([
    { who: 'Bearer station', isStation: true },
    { who: 'Bearer session', isStation: false },
  ]);
});
