/*
 * Fetches the ward round brief on request and keeps the latest one in the state of the component
 * that calls the hook. The answer passes through readBrief, whose result also defines the type.
 */
import { useState } from 'react';

import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { fieldsOf, given, isRecord, text } from '@/core/base/readers';
import { displayTextsOf } from '@/core/rules/answers';
import type { AdmissionIds } from '@/core/rules/ward/inpatientAdmission';
import { firstStr } from '@/core/rules/words';
import { useAction } from '@/ui/sending/useAction';

export type WardRoundBrief = ReturnType<typeof readBrief>;
export type Briefing = ReturnType<typeof useWardRoundBrief>;

/** The server's summary of the stay for a round. It is made only when somebody asks. */
export function useWardRoundBrief({ hospitalId, admissionId }: AdmissionIds) {
  // Lost when the chart is mounted anew, as for another admission.
  const [brief, setBrief] = useState<WardRoundBrief>();
  const { run, busy } = useAction();
  // The answer replaces the brief on arrival, so the old one stays until then. One that is no
  // record clears it.
  const fetchAiBrief = () =>
    run('brief', () => inpatientApi.aiRoundBrief(hospitalId, admissionId), {
      ok: 'AI Ward Round Brief updated',
      word: () => 'Could not load AI brief',
      then: (answer) => setBrief(isRecord(answer) ? readBrief(answer) : undefined),
    });
  return { brief, isFetching: busy(), fetchAiBrief };
}

/**
 * Missing texts become empty strings, so users test them for truth. The time made is this device's
 * clock when the answer is read, not a time from the server.
 */
function readBrief(answer: unknown) {
  const brief = fieldsOf(answer);
  return {
    dayOfAdmission: firstStr(given(brief.dayOfAdmission)),
    patientSummary: text(brief.patientSummary) ?? '',
    vitalsTrend: text(brief.vitalsTrend) ?? '',
    suggestedAssessment: text(brief.suggestedAssessment) ?? '',
    suggestedPlan: text(brief.suggestedPlan) ?? '',
    admissionReason: text(brief.admissionReason) ?? '',
    alerts: displayTextsOf(brief.alerts),
    madeAt: Date.now(),
  };
}
