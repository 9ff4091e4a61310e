import { useEffect } from 'react';

import { dismissKeyboard } from '@/platform/keyboard';

/** For content that is being sent: nothing in it is typed or ticked that wouldn't go along. Gives its `pointerEvents`. */
export function useHeldStill(isLocked = false): 'none' | 'auto' {
  useEffect(() => {
    if (isLocked) dismissKeyboard();
  }, [isLocked]);
  return isLocked ? 'none' : 'auto';
}
