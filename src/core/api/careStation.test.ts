import { secureStorage } from '@/platform/secureStorage';
import { getActiveStepIn, useCareStationStore, withStationAuth } from './careStation';
import { ApiError } from './errors';

const ITEM = 'quenmara.careStation.registration';
const station = { stationId: 's-1', name: 'Front desk', facilityId: 'f-1', status: 'active' };
const store = useCareStationStore.getState;
const grant = (accessToken: string, expiresIn?: number) => ({ accessToken, expiresIn, staff: { name: 'Ada' } });

beforeEach(async () => {
  jest.useFakeTimers();
  await store().registerDevice('station-1', station);
});
afterEach(async () => {
  await store().clearStation();
  jest.useRealTimers();
});

test.each([
  [900, 600],
  [120, 120],
  [0, 600],
  [-5, 600],
  [undefined, 600],
])('a step-in granted for %s s ends after %s s', (granted, seconds) => {
  store().setStepIn(grant('ada', granted));
  jest.advanceTimersByTime(seconds * 1000 - 1);
  expect(getActiveStepIn()?.accessToken).toBe('ada');
  jest.advanceTimersByTime(1);
  expect(store().stepIn).toBeNull();
});

test('a step-in that ran out while the device slept is over', async () => {
  store().setStepIn(grant('ada'));
  jest.setSystemTime(Date.now() + 600_000);
  await expect(withStationAuth('stepIn', jest.fn())).rejects.toMatchObject({ code: 'STAFF_STEP_IN_REQUIRED' });
  expect(store().stepIn).toBeNull();
});

test('the time of one step-in does not run on into the next, nor into a new registration', async () => {
  store().setStepIn(grant('ada', 100));
  await store().registerDevice('station-2', station);
  expect(store().stepIn).toBeNull();
  store().setStepIn(grant('bola', 600));
  jest.advanceTimersByTime(100_000);
  expect(getActiveStepIn()?.accessToken).toBe('bola');
});

test.each([
  ['station', 401, 'STATION_REVOKED', { station: false, stepIn: false }],
  ['station', 401, 'STATION_INVALID', { station: false, stepIn: false }],
  ['station', 401, undefined, { station: true, stepIn: true }],
  ['station', 403, 'STAFF_STEP_IN_REQUIRED', { station: true, stepIn: true }],
  ['stepIn', 401, 'STATION_REVOKED', { station: true, stepIn: false }],
  ['stepIn', 403, 'STAFF_STEP_IN_REQUIRED', { station: true, stepIn: false }],
  ['stepIn', 403, undefined, { station: true, stepIn: true }],
] as const)('refused as %s with %s %s, the device keeps %j', async (identity, status, code, kept) => {
  const failure = new ApiError(status, 'Refused', code);
  store().setStepIn(grant('ada'));
  await expect(withStationAuth(identity, () => Promise.reject(failure))).rejects.toBe(failure);
  expect({ station: store().stationToken !== null, stepIn: store().stepIn !== null }).toEqual(kept);
});

test('a late refusal of a former identity leaves the present one alone', async () => {
  store().setStepIn(grant('ada'));
  const late = [
    withStationAuth('stepIn', async (options) => {
      expect(options).toEqual({ bearerToken: 'ada', careStation: true });
      await Promise.resolve();
      throw new ApiError(401, 'Refused');
    }),
    withStationAuth('station', async () => {
      await Promise.resolve();
      throw new ApiError(401, 'Refused', 'STATION_REVOKED');
    }),
  ];
  void store().registerDevice('station-2', station);
  store().setStepIn(grant('bola'));
  await Promise.allSettled(late);
  expect(store()).toMatchObject({ stationToken: 'station-2', stepIn: { accessToken: 'bola' } });
});

test('the registration outlives the app, the step-in does not', async () => {
  const kept = JSON.stringify({ token: 'station-1', station });
  expect(await secureStorage.get(ITEM)).toBe(kept);
  await store().clearStation();
  expect(await secureStorage.get(ITEM)).toBeNull();

  for (const unusable of ['{"token":"","station":{}}', '{"token":"t"}', 'not JSON']) {
    await secureStorage.set(ITEM, unusable);
    await store().hydrate();
    expect(store()).toMatchObject({ hydrated: true, stationToken: null, station: null });
  }
  await secureStorage.set(ITEM, kept);
  await store().hydrate();
  expect(store()).toMatchObject({ stationToken: 'station-1', station, stepIn: null });
});

test('what was stored does not undo a registration made while it was read', async () => {
  const reading = store().hydrate();
  await Promise.all([store().registerDevice('station-2', station), reading]);
  expect(store().stationToken).toBe('station-2');
});
