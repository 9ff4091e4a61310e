import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { countOf } from '@/core/rules/answers';
import { useFacilityId } from '@/core/session/useFacilityId';

export type RadiologySignoffReadiness = ReturnType<typeof readCoverage>;

/** Who there is to sign the centre's reports off; nothing where that doesn't apply or isn't known. */
export function useCoverage(): RadiologySignoffReadiness | undefined {
  const facilityId = useFacilityId();
  const load = async () => readCoverage(await radiologyStaffApi.signoffReadiness(facilityId));
  const { data } = usePoll(load, { interval: 60_000, pollKey: facilityId, enabled: !!facilityId });
  return data?.applicable ? data : undefined;
}

function readCoverage(answer: unknown) {
  const coverage = fieldsOf(answer);
  return {
    applicable: coverage.applicable === true,
    ready: coverage.ready === true,
    designated: countOf(coverage.designatedRadiologists),
    credentialed: countOf(coverage.credentialedRadiologists),
    remote: countOf(coverage.teleradiologists),
    pending: countOf(coverage.pendingPreliminary),
  };
}
