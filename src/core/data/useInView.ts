import { useIsFocused } from 'expo-router';
import { useSyncExternalStore } from 'react';

import { isInForeground, onForegroundChange } from '@/platform/foreground';

/** Whether the person can see what asks: its screen has the focus, and the app is in front. */
export function useInView(): { focused: boolean; appActive: boolean } {
  const appActive = useSyncExternalStore(onForegroundChange, isInForeground);
  return { focused: useFocus(), appActive };
}

/** What stands outside every screen, such as a strip above them all, is always looked at. */
function useFocus(): boolean {
  'use no memo'; // A hook that may fail is more than the compiler takes.
  try {
    return useIsFocused();
  } catch {
    return true;
  }
}
