import { useEffect, useEffectEvent, useRef } from 'react';

import { type AcademyAttempt, examRemainingMs } from '@/core/rules/training/academy';
import { useNow } from '@/ui/useNow';

/**
 * What is left of a timed attempt, by the server's clock. `onEnd` is called once, when it has run out and `canEnd`
 * holds, and only if it was seen running: on a phone whose clock is ahead, a resumed exam reads 0 from the start, and
 * must not be handed in blank.
 */
export function useCountdown(attempt: AcademyAttempt, clockOffset: number, canEnd: boolean, onEnd: () => void) {
  const remaining = examRemainingMs(attempt, useNow(1000, !!attempt.deadlineAt), clockOffset);
  const phase = useRef<'unseen' | 'running' | 'ended'>('unseen');
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    if (remaining && phase.current === 'unseen') phase.current = 'running';
    if (remaining !== 0 || !canEnd || phase.current !== 'running') return;
    phase.current = 'ended';
    end();
  }, [remaining, canEnd]);
  return remaining;
}
