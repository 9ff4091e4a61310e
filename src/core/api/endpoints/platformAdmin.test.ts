import { adminApi } from './platformAdmin';

test.each([
  [{ careStationConfig: { enabled: true } }, { enabled: true }],
  [
    { enabled: true, careStationConfig: null },
    { enabled: true, careStationConfig: null },
  ],
  [null, {}],
])('the care-station settings in %j', async (data, settings) => {
  globalThis.fetch = async () => new Response(JSON.stringify({ success: true, data }));
  expect(await adminApi.getCareStationConfig('f-1')).toEqual(settings);
});
