import { redFlagsOf } from '@/components/queue/brief/clinicalText';
import { isRecord } from '@/core/base/readers';
import { countOf, rowsOf } from '@/core/rules/answers';
import { toDisplayText } from '@/core/rules/words';

import { distinctTextsOf } from '../distinctTextsOf';

/** What the AI makes of a patient's earlier visits. */
export interface LongitudinalSynthesis {
  isReturningPatient: boolean;
  visitCount: number;
  clinicalNarrative: string;
  lastVisitSummary: string;
  activeFlags: string[];
  keyTrends: { metric: string; latest: string; previous: string }[];
}

export function readSynthesis(synthesis: unknown): LongitudinalSynthesis | undefined {
  if (!isRecord(synthesis)) return undefined;
  return {
    isReturningPatient: synthesis.isReturningPatient === true,
    visitCount: countOf(synthesis.visitCount),
    clinicalNarrative: toDisplayText(synthesis.clinicalNarrative),
    lastVisitSummary: toDisplayText(synthesis.lastVisitSummary),
    activeFlags: redFlagsOf(distinctTextsOf(synthesis.activeFlags)),
    keyTrends: rowsOf(synthesis.keyTrends, ({ metric, latest, previous }) => ({
      metric: toDisplayText(metric),
      latest: toDisplayText(latest),
      previous: toDisplayText(previous),
    })).filter(({ metric, latest }) => metric || latest),
  };
}
