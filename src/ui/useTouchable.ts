import { useEffect, useState } from 'react';

/** The second half of a double tap must not press what the first half has brought up. */
export const UNTOUCHED_MS = 500;

/** False at first, for what appears under a finger that may still be tapping. */
export function useTouchable(): boolean {
  const [isTouchable, setTouchable] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setTouchable(true), UNTOUCHED_MS);
    return () => clearTimeout(timer);
  }, []);
  return isTouchable;
}
