/*
 * Follows one offline period of 90 seconds on a fake clock, from the stored total through the
 * banner to the summed record and its age label.
 */
import { act, renderHook } from '@testing-library/react-native';

import { netStatus } from '@/core/api/netStatus';
import { deviceStorage } from '@/platform/storage';

import { offlineManager } from './offlineManager';
import { useNetworkState } from './useNetworkState';

it('sums up the time spent offline', async () => {
  jest.useFakeTimers();
  // The stored second has to survive the start: the total expected below is 1000 + 90,000 = 91,000
  // ms.
  await deviceStorage.set('quenmara.offline.meta', JSON.stringify({ totalOfflineMs: 1000, offlineSince: 5 }));
  await offlineManager.start();
  const { result } = renderHook(() => useNetworkState());
  act(() => netStatus.set(false));
  expect(result.current.online).toBe(false);
  expect(offlineManager.getState()).toMatchObject({ showBanner: true, lastOnlineLabel: null });

  jest.advanceTimersByTime(90_000);
  act(() => netStatus.set(true));
  expect(result.current.online).toBe(true);
  const back = Date.now();
  expect(offlineManager.getState()).toMatchObject({
    lastOnlineAt: back,
    lastOnlineLabel: 'just now',
    meta: { totalOfflineMs: 91_000, offlineSince: null },
  });
  // Only the clock moves here, with no change of the network; the label differs because getState
  // works it out at each call.
  jest.setSystemTime(back + 3 * 24 * 3_600_000);
  expect(offlineManager.getState().lastOnlineLabel).toBe('3d ago');
  offlineManager.stop();
});
