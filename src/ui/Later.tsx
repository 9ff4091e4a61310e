import { type ReactNode, useEffect, useState } from 'react';

/** Decoration that the eye can wait for: it comes once its screen shows, which therefore shows sooner. */
export function Later({ children }: { children: ReactNode }) {
  const [hasShown, setShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setShown(true), 100);
    return () => clearTimeout(timer);
  }, []);
  return hasShown && children;
}
