import { type SetStateAction, useEffect, useEffectEvent } from 'react';

import { READINGS_LAST_MS } from '@/core/rules/clinical/takenAt';

import { useKept } from './useKept';

/** `useKept` for what was measured: whoever opens its form ten minutes after it was typed takes it anew. */
export function useMeasured<Value>(subject: string | undefined, blank: Value, isOpen = true) {
  const [{ value, at }, hold] = useKept(subject, { value: blank, at: 0 });
  const dropOld = useEffectEvent(() => {
    if (at && Date.now() - at > READINGS_LAST_MS) hold({ value: blank, at: 0 });
  });
  useEffect(() => {
    if (isOpen) dropOld();
  }, [isOpen]);
  const set = (next: SetStateAction<Value>) =>
    hold((held) => ({ value: next instanceof Function ? next(held.value) : next, at: Date.now() }));
  return [value, set] as const;
}
