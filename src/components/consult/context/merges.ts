/** A write's answer worked into what the workspace holds, both as the server sent them. */
import { type ConsultAddendum, mergeAddendum } from '@/components/queue/visit/timeline';
import { fieldsOf, given, listOf, type Loose, present } from '@/core/base/readers';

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

type Sent = Pick<ConsultAddendum, 'authorId' | 'authorName' | 'authorRole' | 'content'>;

export const mergeConsultAddendum = (consult: Loose | undefined, answer: unknown, sent: Sent): Loose | undefined =>
  consult && { ...consult, addendums: mergeAddendum(listOf(consult.addendums), answer, sent) };
