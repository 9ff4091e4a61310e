import { ddxApi } from '@/core/api/endpoints/consultations';
import { getToastModalHostState } from '@/ui/toast';

import { Differential } from './Differential';

test('a new leading diagnosis is told after the chat has moved, never after a poll or after leaving', async () => {
  jest.useFakeTimers();
  const get = jest.spyOn(ddxApi, 'get');
  const differential = new Differential('con-1');
  const leave = differential.watch();
  async function toldAfter(diagnosis: string, ...triggers: ('poll_interval' | 'chat_activity')[]) {
    get.mockResolvedValue({ differentials: [{ diagnosis }] });
    triggers.forEach(differential.scheduleDdxRefresh);
    await jest.advanceTimersByTimeAsync(2000);
    return getToastModalHostState().activeToast?.message;
  }

  expect(await toldAfter('Malaria', 'chat_activity')).toBeUndefined();
  expect(await toldAfter('Typhoid', 'chat_activity', 'poll_interval')).toBeUndefined();
  expect(await toldAfter('Dengue', 'chat_activity', 'chat_activity')).toBe('Updated Differential: Dengue');
  leave();
  await toldAfter('Lassa', 'chat_activity');
  expect(get).toHaveBeenCalledTimes(3);
});

test('a first computation that comes late does not replace what a later load has read', async () => {
  jest.useFakeTimers();
  let finish = (_: unknown) => {};
  jest.spyOn(ddxApi, 'compute').mockReturnValue(new Promise((done) => (finish = done)));
  const get = jest.spyOn(ddxApi, 'get').mockResolvedValue({});
  const differential = new Differential('con-1');
  differential.watch();
  const first = differential.load();
  await jest.advanceTimersByTimeAsync(0);

  get.mockResolvedValue({ differentials: [{ diagnosis: 'Sepsis' }] });
  await differential.load();
  finish({ differentials: [{ diagnosis: 'Malaria' }] });
  await first;
  expect(differential.store.getState().ddx?.differentials[0]?.diagnosis).toBe('Sepsis');
});
