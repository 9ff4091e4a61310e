import { useEffect, useEffectEvent, useRef } from 'react';

import { hasStatus, isRefusal } from '@/core/api/errors';
import { stepOn } from '@/ui/sending/step';
import { useAction } from '@/ui/sending/useAction';
import { useKept } from '@/ui/sending/useKept';
import type { Prescription } from '@/core/rules/clinical/prescription';

import { useWaitingDispense } from '../dispensing/dispense';
import { asShown } from '../dispensing/standing';

export interface Reads {
  /** When it was last read. */
  readAt: number | null;
  reload: () => Promise<void>;
  /** What was asked for before now counts no longer. */
  outdate: () => void;
  /** The record as it is now, for a step that can't be taken back. */
  readNow: () => Promise<Prescription>;
}

export type Desk = ReturnType<typeof useDesk>;

/** One write at a time for the whole prescription, each followed by a fresh reading of it. */
export function useDesk(rx: Prescription, { readAt, reload, outdate, readNow }: Reads) {
  const { id } = rx;
  const action = useAction({ exclusive: true, thing: `prescription ${id}` });
  const [givenAt, setGivenAt] = useKept(`prescription ${id} given`, 0);
  const noteGiven = () => {
    outdate();
    setGivenAt(Date.now());
  };
  const isWaiting = useWaitingDispense(id);
  const onArrived = useEffectEvent(() => {
    noteGiven();
    void reload();
  });
  const wasWaiting = useRef(isWaiting);
  useEffect(() => {
    if (wasWaiting.current && !isWaiting) onArrived();
    wasWaiting.current = isWaiting;
  }, [isWaiting]);
  return {
    ...action,
    reload,
    readNow,
    /** For what releases or closes it. A dispense is known by its quantities. */
    step: stepOn(rx, asShown, readNow),
    /** Until it has been read again, what is on show may lack what was handed over or given away. */
    isBehind: (readAt ?? 0) < givenAt,
    /** A dispense that the device still holds: it lacks that, too. */
    isWaiting,
    /** Sends what hands it over, or gives it to another pharmacy. */
    give: async <Answer>(send: () => Promise<Answer>): Promise<Answer> => {
      try {
        const answer = await send();
        noteGiven();
        return answer;
      } catch (failure) {
        if (!isRefusal(failure) || hasStatus(failure, 409)) noteGiven();
        throw failure;
      }
    },
  };
}
