import { useEffect, useEffectEvent, useState } from 'react';

import { path } from '@/core/api/path';
import { isRefusedForGood, type QueuedAction } from '@/core/api/queuedAction';
import { useSyncQueue } from '@/core/data/useSyncQueue';
import type { AdmissionIds } from '@/core/rules/ward/inpatientAdmission';

import type { Chart } from '../admission/useChart';

export type NewerVitals = ReturnType<typeof useNewerVitals>;

/** Time for the queue to deliver a reading where there is a signal. */
const DELIVERY_MS = 600;

/**
 * Readings of this admission that the chart doesn't show yet: they wait on the device, or the server has them and the
 * chart is still to be read again, which happens here.
 */
export function useNewerVitals({ reloadVitals, reads, ...admission }: Chart) {
  const { actions } = useSyncQueue();
  const waiting = actions.filter(isWaitingFor(admission)).length;
  const [count, setCount] = useState({ waiting, changes: 0, read: 0 });
  if (waiting !== count.waiting) setCount({ ...count, waiting, changes: count.changes + 1 });

  const readAgain = useEffectEvent(async () => {
    await reloadVitals();
    setCount((now) => ({ ...now, read: count.changes }));
  });
  const isDue = count.changes > 0;
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => void readAgain(), DELIVERY_MS);
    return () => clearTimeout(timer);
  }, [isDue, count.changes]);

  return {
    areOnTheirWay: waiting > 0 || count.read < count.changes || (isDue && !!reads.vitals.error),
    /** One has just been recorded. */
    expect: () => setCount((now) => ({ ...now, changes: now.changes + 1 })),
  };
}

const isWaitingFor = ({ hospitalId, admissionId }: AdmissionIds) => {
  const endpoint = path`/hospitals/${hospitalId}/admissions/${admissionId}/vitals`;
  return (action: QueuedAction) => action.endpoint === endpoint && !isRefusedForGood(action);
};
