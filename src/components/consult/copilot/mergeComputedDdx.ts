import { fieldsOf, given, type Loose, present } from '@/core/base/readers';

const LISTS = ['differentials', 'managementPlans', 'alerts'];
const VERDICTS = [
  'contextStatus',
  'insufficientHistory',
  'insufficientHistoryReason',
  'missingInformation',
  'clinicianNextSteps',
];

/** A differential that was worked out after a transcription may be partial: what it doesn't say stays. */
export function mergeComputedDdx(previous: unknown, computed: unknown): Loose {
  const former = fieldsOf(previous);
  const fresh = fieldsOf(computed);
  return {
    ...former,
    ...Object.fromEntries(LISTS.map((name) => [name, given(fresh[name], former[name]) ?? []])),
    overallAssessment: given(fresh.overallAssessment, former.overallAssessment) ?? '',
    ...Object.fromEntries(VERDICTS.map((name) => [name, present(fresh[name], former[name])])),
  };
}
