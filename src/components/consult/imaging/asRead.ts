import { consultationsApi } from '@/core/api/endpoints/consultations';
import { type Step, stepOn } from '@/ui/sending/step';

import { imagingOf, type RadiologyResult } from './radiologyResult';

/**
 * Acknowledging closes a report: nobody looks at it again. So it is none of a finding that has come with a correction since,
 * nor with a note over a colleague's interpretation, which that would replace.
 */
export const asRead = (consultationId: string, report: RadiologyResult, hasNote = false): Step =>
  stepOn(
    report,
    ({ findings, impression, recommendation, providerComment }) => ({
      by: [findings, impression, recommendation, hasNote && providerComment],
    }),
    async () => {
      const { radiologyResults } = imagingOf(await consultationsApi.patientSummary(consultationId));
      return radiologyResults.find(({ id }) => id === report.id) ?? report;
    },
  );
