import { useState } from 'react';

import { useFacilityId } from '@/core/session/useFacilityId';
import { useAction } from '@/ui/useAction';

import { loadReleaseGate, type ReleaseGateResult } from './mortuary';

export interface ReleaseCheckState {
  loading: boolean;
  result?: ReleaseGateResult;
  error?: string;
  check: () => void;
}

/** Each admission's check, held above the cards: both lists show the same one, and it outlives a poll. */
export function useReleaseChecks(): (admissionId: string) => ReleaseCheckState {
  const facilityId = useFacilityId();
  const [known, setKnown] = useState<Record<string, Pick<ReleaseCheckState, 'result' | 'error'>>>({});
  const { run, busy } = useAction();

  const check = (id: string) =>
    run(id, () => loadReleaseGate(facilityId, id), {
      fail: 'Could not check release readiness.',
      // A failure takes the former result with it: "all conditions are met" may no longer be so.
      say: (error) => setKnown((now) => ({ ...now, [id]: { error } })),
      then: (result) => setKnown((now) => ({ ...now, [id]: { result } })),
    });

  return (id) => {
    const { result, error } = known[id] ?? {};
    return { loading: busy(id), result, error: busy(id) ? undefined : error, check: () => void check(id) };
  };
}
