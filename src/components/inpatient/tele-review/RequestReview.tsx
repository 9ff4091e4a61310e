import { useState } from 'react';

import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { Button } from '@/ui/Button';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { callForHelp } from '@/ui/sending/callForHelp';
import { useAction } from '@/ui/sending/useAction';
import { timesIn } from '@/ui/sending/useDraft';
import { useDraftFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import type { WardRoundBrief } from '../admission/brief';
import { type Chart, READ_ONLY } from '../admission/useChart';
import { asOf, paragraphs } from '../notes/round';
import { PRIORITIES } from '../priorities';

const BLANK = { urgency: 'routine', reason: '', summary: '' };

/** A colleague's routine request says nothing of one that is urgent. */
const lineOf = ({ urgency, reason }: Record<'urgency' | 'reason', string>) => `${urgency} ${reason.trim()}`;

/** Asks the platform's doctors to look at this patient: the button and its sheet. */
export function RequestReview({ chart, brief }: { chart: Chart; brief?: WardRoundBrief }) {
  const [isOpen, setOpen] = useState(false);
  const subject = `review request ${chart.admissionId}`;
  const { fields, bind, bindChoice, set, send } = useDraftFields(subject, BLANK, (typed) =>
    timesIn(chart.reads.reviews.data?.map(lineOf), lineOf(typed)),
  );
  const { run, busy } = useAction({ thing: subject });
  const close = () => setOpen(false);

  const request = {
    reason: fields.reason.trim(),
    clinicalSummary: fields.summary.trim() || undefined,
    urgency: fields.urgency,
  };
  const submitCentralReviewRequest = () =>
    run('request', () => send(() => inpatientApi.requestCentralReview(chart.hospitalId, chart.admissionId, request)), {
      check: () =>
        chart.isWritable ? !request.reason && 'Please enter a reason for the Central review request' : READ_ONLY,
      ok: 'Quenmara Central tele-review requested',
      ...callForHelp('Call the doctor directly.', 'Could not request Central review'),
      then: close,
      // Who got no answer may ask again at once.
      refresh: () => void chart.reload(),
    });
  const copy = ({ patientSummary, vitalsTrend, suggestedAssessment, madeAt }: WardRoundBrief) => {
    set('summary', paragraphs(patientSummary, asOf(vitalsTrend, madeAt), suggestedAssessment));
    toast.success('AI Brief copied');
  };
  return (
    <>
      {chart.allows('requestReview') && !chart.isCentral && (
        <Button label="🌐 Request Central Tele-Review" variant="outline" onPress={() => setOpen(true)} />
      )}
      <Sheet visible={isOpen} onClose={close} title="Request Central Tele-Review">
        <Stack>
          <Text muted>
            Request inpatient tele-coverage or specialist second opinion from Quenmara Central doctors for{' '}
            {chart.patientName}.
          </Text>
          <Choices label="Urgency" options={PRIORITIES} disabled={busy()} {...bindChoice('urgency')} />
          <Input
            multiline
            label="Reason for Review *"
            placeholder="e.g. Sepsis refractory to 2nd-line IV antibiotics, cardio consult"
            editable={!busy()}
            {...bind('reason')}
          />
          <Input
            multiline
            label="Clinical Summary / Question"
            placeholder="Provide background trajectory, current interventions, and specific guidance needed..."
            editable={!busy()}
            {...bind('summary')}
          />
          {brief && <Button label="✨ Copy AI Brief" variant="outline" size="sm" onPress={() => copy(brief)} />}
          <Button label="Submit Review Request" size="lg" loading={busy()} onPress={submitCentralReviewRequest} />
          <Button label="Cancel" variant="ghost" onPress={close} />
        </Stack>
      </Sheet>
    </>
  );
}
