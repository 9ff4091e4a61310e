import { syncQueue } from '@/core/api/syncQueue';

import { sendDispense } from './dispense';

test('a dispense that is made again while it waits on the device waits there once', async () => {
  globalThis.fetch = jest.fn().mockRejectedValue(new Error('offline'));
  await syncQueue.setOwner('pharmacist');
  for (const id of ['rx-1', 'rx-1', 'rx-2']) {
    expect(await sendDispense(id, { kind: 'full', body: {} }, { mayWait: true })).toEqual({ queued: true });
  }
  expect(syncQueue.getState().actions.map(({ label }) => label)).toEqual(['Dispense rx-1', 'Dispense rx-2']);
});
