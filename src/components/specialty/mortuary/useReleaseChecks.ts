import { useState } from 'react';

import { useFacilityId } from '@/core/session/useFacilityId';
import { useAction } from '@/ui/sending/useAction';

import { loadReleaseGate, type MortuaryAdmission, type ReleaseGateResult } from './mortuary';

export interface ReleaseCheckState {
  loading: boolean;
  result?: ReleaseGateResult;
  error?: string;
  check: () => void;
}

type Known = Pick<ReleaseCheckState, 'result' | 'error'> & { facts: string };

/**
 * Each admission's check, held above the cards: both lists show the same one. It outlives a poll, but not a change of the
 * record or of the paperwork: "all conditions are met" may no longer be so.
 */
export function useReleaseChecks(paperwork = ''): (admission: MortuaryAdmission) => ReleaseCheckState {
  const facilityId = useFacilityId();
  const [known, setKnown] = useState<Record<string, Known>>({});
  const { run, busy } = useAction();

  const check = (id: string, facts: string) =>
    run(id, () => loadReleaseGate(facilityId, id), {
      fail: 'Could not check release readiness.',
      // A failure takes the former result with it.
      say: (error) => setKnown((now) => ({ ...now, [id]: { error, facts } })),
      then: (result) => setKnown((now) => ({ ...now, [id]: { result, facts } })),
    });

  return (admission) => {
    const { id } = admission;
    const facts = JSON.stringify([admission, paperwork]);
    const { result, error } = known[id]?.facts === facts ? known[id] : {};
    return { loading: busy(id), result, error: busy(id) ? undefined : error, check: () => void check(id, facts) };
  };
}
