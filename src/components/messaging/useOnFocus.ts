import { useEffect, useEffectEvent } from 'react';

import { useInView } from '@/core/data/useInView';

/** For a poll that goes on behind other screens: reads at once on coming back, and whenever `key` changes in sight. */
export function useOnFocus(read: () => unknown, key?: string): void {
  const { focused } = useInView();
  const readNow = useEffectEvent(read);
  useEffect(() => {
    if (focused) readNow();
  }, [focused, key]);
}
