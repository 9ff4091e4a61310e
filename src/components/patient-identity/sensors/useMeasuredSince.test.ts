import { renderHook } from '@testing-library/react-native';

import { useMeasuredSince } from './useMeasuredSince';

test('of two forms that are open, neither takes what was measured for the other', () => {
  jest.useFakeTimers();
  const below = renderHook(() => useMeasuredSince('station'));
  jest.advanceTimersByTime(90_000);
  const above = renderHook(() => useMeasuredSince('bed 4'));
  expect(above.result.current()).toBe(Date.now());
  jest.advanceTimersByTime(30_000);
  above.unmount();
  expect(below.result.current()).toBe(Date.now());
});
