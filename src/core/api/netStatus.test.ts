import { onForegroundChange } from '@/platform/foreground';
import { followReachability } from '@/platform/reachability';
import { NetStatusEngine } from './netStatus';

jest.mock('@/platform/foreground', () => ({ onForegroundChange: jest.fn(() => jest.fn()) }));
jest.mock('@/platform/reachability', () => ({ followReachability: jest.fn() }));

const probe = jest.fn();
const settle = () => jest.advanceTimersByTimeAsync(0);

beforeEach(() => {
  jest.useFakeTimers();
  globalThis.fetch = probe.mockReset().mockResolvedValue({ status: 200 });
  jest.mocked(followReachability).mockReset();
  jest.mocked(onForegroundChange).mockClear();
});

test.each([
  ['404', { status: 404 }, true],
  ['503', { status: 503 }, false],
])('a first look answered with %s', async (_name, answer, online) => {
  probe.mockResolvedValue(answer);
  const status = new NetStatusEngine();
  status.start();
  expect(status.getState().online).toBe(true);
  await settle();
  expect(status.getState().online).toBe(online);
  expect(probe.mock.lastCall?.[0]).toMatch(/^https:\/\/[^/]+\/api\/v1\/health$/);
});

test('without events from the device, traffic and looks at the server decide; one lost look says little', async () => {
  const status = new NetStatusEngine();
  const seen: boolean[] = [];
  const bound = jest.fn();
  status.bindOnlineChange(bound);
  status.subscribe(({ online }) => seen.push(online));
  status.start();
  await settle();
  probe.mockRejectedValue(new Error('offline'));

  const toForeground = jest.mocked(onForegroundChange).mock.lastCall?.[0];
  jest.advanceTimersByTime(4_999);
  toForeground?.(true);
  await settle();
  expect(status.getState().online).toBe(true);

  jest.advanceTimersByTime(1);
  toForeground?.(true);
  await settle();
  expect(status.getState().online).toBe(false);

  status.report(true);
  status.report(true);
  status.report(false);
  expect(seen).toEqual([true, false, true, false]);
  expect(bound.mock.calls).toEqual([[false], [true], [false]]);
});

test('where the device tells, only it takes the app offline, and traffic may bring it back', async () => {
  const unfollow = jest.fn();
  jest.mocked(followReachability).mockReturnValue(unfollow);
  const status = new NetStatusEngine();
  status.start();
  status.start();
  expect(followReachability).toHaveBeenCalledTimes(1);
  const tell = jest.mocked(followReachability).mock.lastCall?.[0];

  status.report(false);
  expect(status.getState().online).toBe(true);
  tell?.(false);
  expect(status.getState().online).toBe(false);
  status.report(true);
  expect(status.getState().online).toBe(true);
  expect(probe).not.toHaveBeenCalled();

  status.stop();
  expect(unfollow).toHaveBeenCalled();
});
