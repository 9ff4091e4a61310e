import { useEffect, useState } from 'react';

import { dismissKeyboard } from '@/platform/keyboard';

/** The second half of a double tap must not press what the first half has brought up. */
const UNTOUCHED_MS = 500;

/** False at first, for what appears under a finger that may still be tapping. */
export function useTouchable(): boolean {
  const [isTouchable, setTouchable] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setTouchable(true), UNTOUCHED_MS);
    return () => clearTimeout(timer);
  }, []);
  return isTouchable;
}

/**
 * True for a moment once something has moved up, because what stood before it has gone: it slides under a finger that may
 * still be tapping.
 */
export function useMovedUp(places: Record<string, number>): boolean {
  const order = JSON.stringify(places);
  const [former, setFormer] = useState({ places, order });
  const [hasMovedUp, setMovedUp] = useState(false);
  if (order !== former.order) {
    setFormer({ places, order });
    if (Object.entries(places).some(([name, place]) => place < (former.places[name] ?? 0))) setMovedUp(true);
  }
  useEffect(() => {
    if (!hasMovedUp) return;
    const timer = setTimeout(() => setMovedUp(false), UNTOUCHED_MS);
    return () => clearTimeout(timer);
  }, [hasMovedUp, order]);
  return hasMovedUp;
}

/** For content that is being sent: nothing in it is typed or ticked that wouldn't go along. Gives its `pointerEvents`. */
export function useHeldStill(isLocked = false): 'none' | 'auto' {
  useEffect(() => {
    if (isLocked) dismissKeyboard();
  }, [isLocked]);
  return isLocked ? 'none' : 'auto';
}
