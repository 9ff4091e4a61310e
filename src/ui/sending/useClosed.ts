import { useEffect, useEffectEvent } from 'react';

import { authStore, scopeOf } from '@/core/session/authStore';

import { useFront } from '../screens/useFront';

const shown = new Set<string>();

/**
 * Tells that a person has closed what was mounted for the `subject`: nothing shows it any more, though its screen is still
 * in front. A screen that goes, or a session that ends, has closed nothing.
 */
export function useClosed(subject: string | undefined, onClosed: () => void): void {
  const { isInFront } = useFront();
  const tell = useEffectEvent(onClosed);
  useEffect(() => {
    if (subject === undefined) return;
    const scope = scopeOf(authStore.getState());
    const isStillThere = () => isInFront() && scopeOf(authStore.getState()) === scope;
    shown.add(subject);
    return () => {
      shown.delete(subject);
      // It may only be drawn anew, which is known a moment later.
      void Promise.resolve().then(() => !shown.has(subject) && isStillThere() && tell());
    };
  }, [subject, isInFront]);
}
