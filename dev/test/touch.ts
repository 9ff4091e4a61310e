import { act, fireEvent } from '@testing-library/react-native';
import type { ReactTestInstance } from 'react-test-renderer';

import { getToastModalHostState } from '@/ui/toast';

/** Each finger comes down on a spot of its own, and later than for a double tap, though no time goes by for it. */
let finger = { timestamp: 0, pageX: 100, pageY: 100 };

/** Presses as a person does, who reads an error first, and waits for what has only just come. */
export async function touch(control: ReactTestInstance): Promise<void> {
  const { variant = '' } = getToastModalHostState().activeToast ?? {};
  if (['error', 'warning'].includes(variant)) await act(() => jest.advanceTimersByTimeAsync(2_500));
  if (isOutOfTouch(control)) await act(() => jest.advanceTimersByTimeAsync(500));
  finger = { ...finger, timestamp: Math.max(Date.now(), finger.timestamp + 400), pageY: finger.pageY + 100 };
  await act(async () => void fireEvent.press(control, { nativeEvent: finger }));
}

/** The second half of a double tap, on what lies there after the last `touch`. */
export async function touchAgain(control: ReactTestInstance): Promise<void> {
  finger = { ...finger, timestamp: finger.timestamp + 150 };
  await act(async () => void fireEvent.press(control, { nativeEvent: finger }));
}

const isOutOfTouch = ({ props, parent }: ReactTestInstance): boolean =>
  props.pointerEvents === 'none' || (parent !== null && isOutOfTouch(parent));
