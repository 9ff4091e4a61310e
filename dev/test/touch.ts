import { act, fireEvent } from '@testing-library/react-native';
import type { ReactTestInstance } from 'react-test-renderer';

import { getToastModalHostState } from '@/ui/toast';

/** Presses as a person does, who reads an error first, and waits for a sheet that has only just opened. */
export async function touch(control: ReactTestInstance): Promise<void> {
  const { variant = '' } = getToastModalHostState().activeToast ?? {};
  if (['error', 'warning'].includes(variant)) await act(() => jest.advanceTimersByTimeAsync(2_500));
  if (isOutOfTouch(control)) await act(() => jest.advanceTimersByTimeAsync(500));
  await act(async () => void fireEvent.press(control));
}

const isOutOfTouch = ({ props, parent }: ReactTestInstance): boolean =>
  props.pointerEvents === 'none' || (parent !== null && isOutOfTouch(parent));
