import { readRadiologyOrder } from '../order/radiologyOrder';
import { listsOf } from './worklist';

test('the worklist stands by urgency, a begun exam before its equals, and otherwise as the server lists it', () => {
  const orders = [
    'routine pending',
    'STAT pending',
    'urgent in_progress',
    'stat pending',
    'stat in_progress',
    'stat held',
  ]
    .map((id) => ({ id, priority: id.split(' ')[0], status: id.split(' ')[1] }))
    .map(readRadiologyOrder);
  expect(listsOf(orders).worklist.map(({ id }) => id)).toEqual([
    'stat in_progress',
    'stat pending',
    'stat held',
    'urgent in_progress',
    'routine pending',
    'STAT pending',
  ]);
});
