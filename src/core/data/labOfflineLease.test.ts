import { useAuthStore } from '@/core/session/authStore';
import { deviceStorage } from '@/platform/storage';

import { labOfflineLeaseStorage as lab } from './labOfflineLease';

const lease = { leasedTubeCodes: ['x7-1', 'X7-2', 'X7-3'], devicePrefix: 'X7' };

it('offers each code once, however it was written down', async () => {
  await lab.saveLease('lab', lease);
  expect(await lab.peekNextLeasedCode('lab')).toBe('x7-1');
  await Promise.all([lab.consumeLeasedCode('lab', ' X7-1 '), lab.consumeLeasedCode('lab', 'x7-2')]);
  expect(await lab.peekNextLeasedCode('lab')).toBe('X7-3');
  expect((await lab.consumeLeasedCode('lab', 'X7-2'))?.usedTubeCodes).toEqual(['X7-1', 'X7-2']);
});

it('never offers a code again that the server leases once more before it has heard of the tube', async () => {
  await lab.saveLease('lab', lease);
  await lab.consumeLeasedCode('lab', 'x7-1');
  await lab.saveLease('lab', { leasedTubeCodes: ['X7-1', 'X7-4'] });
  expect(await lab.peekNextLeasedCode('lab')).toBe('X7-4');
});

it('offers no code for a second tube on a device that fails to keep what was used', async () => {
  await lab.saveLease('full', lease);
  jest.spyOn(deviceStorage, 'set').mockRejectedValueOnce(new Error('No space left'));
  await lab.consumeLeasedCode('full', 'x7-1');
  expect(await lab.peekNextLeasedCode('full')).toBe('X7-2');
});

it("offers no code for a patient that was leased for practice, nor one for practice that is a patient's", async () => {
  await lab.saveLease('both', lease);
  useAuthStore.setState({ isSandbox: true });
  expect(await lab.peekNextLeasedCode('both')).toBeNull();
  await lab.saveLease('both', { leasedTubeCodes: ['X7-2', 'P-9'] });
  await lab.consumeLeasedCode('both', 'X7-2');
  await lab.saveLease('both', { leasedTubeCodes: ['X7-3'] }, 'live');
  expect(await lab.peekNextLeasedCode('both')).toBe('P-9');
  useAuthStore.setState({ isSandbox: false });
  expect(await lab.peekNextLeasedCode('both')).toBe('X7-3');
});

it.each([
  [undefined, 3],
  ['whenever', 3],
  [new Date(Date.now() + 1000).toISOString(), 3],
  [new Date(Date.now() - 1000).toISOString(), 0],
])('a lease until %s has %i codes', async (expiresAt, count) => {
  await lab.saveLease('unused', { ...lease, expiresAt });
  expect(lab.remainingCodes(await lab.getLease('unused'))).toHaveLength(count);
});

it('tags the device once per laboratory', async () => {
  const [first, second] = await Promise.all([lab.getOrCreateDeviceTag('a'), lab.getOrCreateDeviceTag('a')]);
  expect(first).toMatch(/^mob-.{32}/);
  expect(second).toBe(first);
  expect(await lab.getOrCreateDeviceTag('b')).not.toBe(first);
  expect(await lab.getOrCreateDeviceTag('')).toBe('mob-bench-1');
});
