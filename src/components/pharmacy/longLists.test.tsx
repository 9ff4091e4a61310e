import { screen } from '@testing-library/react-native';

import { StandIn } from '../../../dev/server/standIn';
import { openScreen, pass } from '../../../dev/test/app';
import * as queue from './queue/ScriptRow';
import * as stock from './stock/InventoryRow';

test.each([
  {
    at: '/prescriptions' as const,
    route: 'GET /pharmacies/fac-3/prescriptions',
    watch: () => jest.spyOn(queue, 'ScriptRow'),
    rowOf: (patientName: string, place: number) => ({ prescriptionId: `rx-${place}`, patientName }),
  },
  {
    at: '/inventory' as const,
    route: 'GET /pharmacies/fac-3/inventory',
    watch: () => jest.spyOn(stock, 'InventoryRow'),
    rowOf: (name: string, place: number) => ({ itemId: `item-${place}`, name }),
  },
])('of 1,000 rows in $at a poll draws only the one that changed', async ({ at, route, watch, rowOf }) => {
  const drawn = watch();
  const names = Array.from({ length: 1000 }, (_, place) => `Row ${place}`);
  const server = new StandIn();
  server.answer(route, () => names.map((name, place) => rowOf(name, place)));
  const drawnInAMinute = async () => {
    drawn.mockClear();
    for (let second = 0; second < 65; second += 5) await pass(5);
    return drawn.mock.calls.length;
  };
  await openScreen(at, { as: 'pharmacist', server });
  await screen.findByText('Row 0');
  await drawnInAMinute();
  expect(await drawnInAMinute()).toBe(0);
  names[3] = 'Changed';
  expect(await drawnInAMinute()).toBe(1);
  expect(screen.getByText('Changed')).toBeTruthy();
});
