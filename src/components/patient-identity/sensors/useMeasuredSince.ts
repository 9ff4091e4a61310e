import { useEffect, useRef } from 'react';

import { CLOCK_TOLERANCE_MS } from '@/core/rules/clinical/takenAt';

/** The form that was opened last of those that sensors fill. What was measured while it was open is its own. */
let last = { form: '', since: 0, until: 0 };

/** It may be open still, above another one or beneath. */
const lastUntil = () => Math.min(last.until, Date.now());

/**
 * Gives since when a measurement belongs to this patient's form: people measure first, and then ask for it. By a slow clock
 * it may seem to come before the form was opened, but never from the time of another one.
 */
export function useMeasuredSince(form: string, isOpen = true): () => number {
  const since = useRef(0);
  useEffect(() => {
    if (!isOpen) return;
    const earliest = Date.now() - CLOCK_TOLERANCE_MS;
    // A tap beside a sheet closes it.
    const isBack = form === last.form && lastUntil() > earliest;
    since.current = isBack ? last.since : Math.max(lastUntil(), earliest);
    last = { form, since: since.current, until: Infinity };
    return () => {
      last = { form, since: since.current, until: Date.now() };
    };
  }, [form, isOpen]);
  return () => (form === last.form ? since.current : Math.max(since.current, lastUntil()));
}
