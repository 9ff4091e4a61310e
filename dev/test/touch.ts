import { act, fireEvent } from '@testing-library/react-native';
import type { ReactTestInstance } from 'react-test-renderer';

/** Presses as a finger does, which waits for a sheet that has only just opened. */
export async function touch(control: ReactTestInstance): Promise<void> {
  if (isOutOfTouch(control)) await act(() => jest.advanceTimersByTimeAsync(500));
  await act(async () => void fireEvent.press(control));
}

const isOutOfTouch = ({ props, parent }: ReactTestInstance): boolean =>
  props.pointerEvents === 'none' || (parent !== null && isOutOfTouch(parent));
