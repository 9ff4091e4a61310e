import { readLabWork } from './labWork';

test.each([
  [{}, 'pending'],
  [{ value: null, unit: 'mmol/L' }, 'pending'],
  [{ value: ' ' }, 'pending'],
  [{ resultValue: 'Pending' }, 'pending'],
  [{ value: 0 }, 'normal'],
  [{ status: 'HIGH' }, 'high'],
  [{ isCritical: true }, 'critical'],
])("a result that isn't in is not called normal, and keeps the laboratory's own flag: %j is %s", (result, status) => {
  expect(readLabWork({ result: { results: [result] } }).findings).toMatchObject([{ status }]);
});
