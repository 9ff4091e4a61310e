import { useRef } from 'react';

import { getErrorMessage, isAmbiguousApiFailure, isRefusal } from '@/core/api/errors';

/**
 * Words the failures of what can be done only once. When an answer was lost, the first press may have done it, and the
 * refusal of the next says no more than that: `mayHave` tells the person how to find out.
 */
export function useMayHaveWorked(mayHave: string, fail: string) {
  const isLost = useRef(false);
  return (failure: unknown): string => {
    if (isAmbiguousApiFailure(failure)) isLost.current = true;
    const text = getErrorMessage(failure, fail, `No answer came. ${mayHave}`);
    return isLost.current && isRefusal(failure) ? `${text.replace(/[^.!?]$/, '$&.')} ${mayHave}` : text;
  };
}
