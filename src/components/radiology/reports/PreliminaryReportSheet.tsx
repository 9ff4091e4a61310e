import { radiologyStaffApi, type RadiologyReport } from '@/core/api/endpoints/radiology';
import { finiteNumber } from '@/core/rules/numbers';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useDraftFields } from '@/ui/sending/useFields';

import { OrderSheet } from '../order/OrderSheet';
import type { OrderDesk } from '../order/useOrderDesk';
import { ReportFields } from './ReportFields';
import { saysNothing, trimmed } from './reportTexts';
import { UnreadText } from './UnreadText';
import { releaseStep, type Report } from './useReport';

const LABELS = {
  technique: 'Technique',
  findings: 'Findings',
  impression: 'Impression (required)',
  recommendation: 'Recommendation',
  criticality: 'Criticality',
};
const HINTS = {
  technique: 'e.g. PA and lateral views',
  findings: 'Objective findings',
  impression: 'Diagnostic impression',
  recommendation: 'Follow-up / further imaging',
};
const DOSE_UNITS = ['mSv', 'mGy', 'mGy*cm'].map((value) => ({ value, label: value }));

const NO_DOSE = { dose: '', unit: 'mSv' };

export function PreliminaryReportSheet({ desk, report }: { desk: OrderDesk; report: Report }) {
  const { fields, bind, bindChoice, reset } = useDraftFields(`imaging dose ${desk.order.id}`, NO_DOSE);
  const radiationDose = finiteNumber(fields.dose);
  const { editor, hold } = report;
  const body: RadiologyReport = {
    ...trimmed(editor.fields),
    ...(radiationDose !== null && { radiationDose, radiationDoseUnit: fields.unit }),
    reportStatus: 'preliminary',
  };
  const send = async () => {
    await radiologyStaffApi.submitResults(desk.order.id, body);
    report.markSaved(editor.fields);
    reset();
  };
  const save = () =>
    desk.write('report', send, {
      // Signed since, it would be preliminary again, and the patient without it.
      step: releaseStep(desk.order.resultId, report.result),
      check: () =>
        (saysNothing(editor.fields) && 'Enter findings or an impression before submitting.') ||
        (radiationDose === null && !!fields.dose.trim() && 'The radiation dose must be a valid number'),
      ok: 'Preliminary report saved — awaiting radiologist sign-off',
      then: desk.close,
      refresh: () => Promise.all([report.reload(), desk.refresh()]),
    });
  return (
    <OrderSheet
      desk={desk}
      name="report"
      title="Imaging report"
      submit={hold || 'Save preliminary report'}
      sending="Saving…"
      canSubmit={!hold}
      onSubmit={save}
    >
      <UnreadText report={report} />
      <ReportFields editor={editor} labels={LABELS} hints={HINTS} isLocked={!!hold || desk.busy('report')} />
      <Input label="Radiation Dose (optional)" placeholder="e.g. 0.1" keyboardType="numeric" {...bind('dose')} />
      <Choices label="Dose unit" hideLabel options={DOSE_UNITS} {...bindChoice('unit')} />
      <Caption text="Saved as PRELIMINARY. The patient sees it only after a designated radiologist signs it off." />
    </OrderSheet>
  );
}
