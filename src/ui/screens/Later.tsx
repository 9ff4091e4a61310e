import { type ReactNode, useEffect, useState } from 'react';

interface LaterProps {
  /** In milliseconds; for what is wanted only where something takes long. */
  after?: number;
  children: ReactNode;
}

/** Decoration that the eye can wait for: it comes once its screen shows, which therefore shows sooner. */
export function Later({ after = 100, children }: LaterProps) {
  const [hasShown, setShown] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setShown(true), after);
    return () => clearTimeout(timer);
  }, [after]);
  return hasShown && children;
}
