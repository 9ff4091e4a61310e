import { useEffect, useState } from 'react';

/** So long a finger may be on its way to what stood there before. */
const ON_ITS_WAY_MS = 500;

/**
 * What the person has had time to see: until then it is what stood there `before`, and what has taken its place takes no
 * touch.
 */
export function useSeen<What extends string | number | boolean>(what: What, before: What = what): What {
  const [seen, see] = useState(before);
  useEffect(() => {
    if (what === seen) return;
    const timer = setTimeout(() => see(what), ON_ITS_WAY_MS);
    return () => clearTimeout(timer);
  }, [what, seen]);
  return seen;
}
