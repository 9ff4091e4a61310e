import { consultationsApi } from '@/core/api/endpoints/consultations';
import { type Step, stepOn } from '@/ui/step';

import { imagingOf, type RadiologyResult } from './radiologyResult';

/**
 * Acknowledging a report: no finding that has come with a correction since, and with a note no colleague's interpretation,
 * which that would replace.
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
