import { useEffect, useState } from 'react';

const LIMIT_MS = 20_000;

/**
 * Keeps a sheet from being closed while it sends, but never for longer than 20 seconds: a request in a dead spot has no
 * end of its own, and nobody may be held by it.
 */
export function useLock(isSending: boolean): boolean {
  const [isOverdue, setOverdue] = useState(false);
  useEffect(() => {
    if (!isSending) return;
    const timer = setTimeout(() => setOverdue(true), LIMIT_MS);
    return () => {
      clearTimeout(timer);
      setOverdue(false);
    };
  }, [isSending]);
  return isSending && !isOverdue;
}
