import { useState } from 'react';

import { inWords } from '@/core/rules/words';
import { Bullets } from '@/ui/Bullets';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useKept } from '@/ui/sending/useKept';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { unsaved } from '../workspace/draft';
import { completeConsultation, COMPLETION_FAILED, type FinalWords, USUAL_TIMEFRAME } from './handoff';
import { handoffLines, type HandoffResult } from './handoffResult';
import { type Checklist, saveWritten, type StepProps, type WrapUpProps } from './wrapUp';
import { DiagnosisStep, FollowUpStep, OrdersStep, SoapStep } from './WrapUpSteps';

/** Four optional steps before a visit ends, in any order. What was ticked is there again on return. */
export const VisitWrapUpSheet = (props: WrapUpProps) => <KeptChecklist key={props.consultationId} {...props} />;

const NOTHING_TICKED: Checklist = {
  icdCode: '',
  isSoapConfirmed: false,
  hasFollowUp: false,
  timeframe: USUAL_TIMEFRAME,
  purpose: '',
};

function KeptChecklist(props: WrapUpProps) {
  const [checklist, setChecklist] = useKept(`wrap-up ${props.consultationId}`, NOTHING_TICKED);
  const tick = (change: Partial<Checklist>) => setChecklist((now) => ({ ...now, ...change }));
  return props.visible && !props.isNurseView && <WrapUp visit={props} checklist={checklist} tick={tick} />;
}

function WrapUp({ visit, checklist, tick }: Omit<StepProps, 'isLocked'>) {
  const [result, setResult] = useState<HandoffResult>();
  const { run, busy } = useAction({ exclusive: true });
  const isLocked = busy();
  const step: StepProps = { visit, checklist, tick, isLocked: busy('complete') };

  const saveDraft = () => void run('save', () => saveWritten(visit), { then: () => visit.onClose() });

  const complete = async () => {
    const settle = visit.onSettlePrescription ?? visit.onSettleImaging;
    if (settle) return settle();
    const send = async () => completeVisit(visit, checklist, await visit.finalWords(visit.canDx));
    await run('complete', send, {
      ok: 'Consultation completed',
      fail: COMPLETION_FAILED,
      refresh: visit.refresh,
      then: (done) => {
        setResult(done);
        visit.onCompleted(done);
      },
    });
  };

  return (
    <Sheet visible onClose={visit.onClose} title="📋 Visit Wrap-Up Checklist" locked={isLocked}>
      <Stack>
        <Row>
          <Caption grow text={`${visit.patientName} · Optional 4-step wrap-up in any order`} />
          <StatusBadge label="NON-BLOCKING" tone="success" dot={false} />
        </Row>
        <Progress {...step} />
        {result ? (
          <WrappedUp result={result} visit={visit} />
        ) : visit.consultation?.isDone ? (
          <OverMeanwhile visit={visit} />
        ) : (
          <>
            {visit.news?.map((text) => (
              <Notice key={text} tone="warning" text={text} />
            ))}
            <DiagnosisStep {...step} />
            <SoapStep {...step} />
            <OrdersStep {...step} />
            <FollowUpStep {...step} />
            {visit.onSettleImaging && (
              <Notice
                tone="warning"
                text="The staged imaging order is sent only from Full Handoff Options."
                button={{ label: 'Send or drop it', onPress: visit.onSettleImaging }}
              />
            )}
            <Button
              label={busy('save') ? 'Saving…' : '⏸ Save Draft & Keep Open'}
              variant="outline"
              loading={busy('save')}
              disabled={busy()}
              onPress={saveDraft}
            />
            <Button
              label={busy('complete') ? 'Completing…' : '✅ Complete Visit & Route Handoffs'}
              loading={busy('complete')}
              disabled={busy()}
              onPress={() => void complete()}
            />
          </>
        )}
      </Stack>
    </Sheet>
  );
}

/** Hands off only what already exists, and the follow-up. */
function completeVisit(visit: WrapUpProps, checklist: Checklist, { diagnosis = '', note }: FinalWords) {
  const { icdCode, hasFollowUp, timeframe, purpose } = checklist;
  const code = icdCode.trim() && `(${icdCode.trim()})`;
  return completeConsultation(
    visit.consultationId,
    { diagnosis: `${diagnosis.trim()} ${code}`, note },
    {
      pharmacy: visit.hasPrescription &&
        !visit.isRoutingUnknown && { channel: visit.defaultRoutingChannel, pharmacyId: visit.defaultPharmacyId },
      lab: visit.hasLabOrders && { testNames: [] },
      followUp: hasFollowUp && { timeframe, reason: purpose },
    },
  );
}

function Progress({ visit, checklist: { isSoapConfirmed, hasFollowUp, timeframe } }: StepProps) {
  const isDiagnosed = !!(visit.diagnosis.trim() || visit.consultation?.diagnosis);
  const soap = isSoapConfirmed ? 'Confirmed ✓' : visit.clinicalNote.trim() ? 'Draft' : 'Optional';
  const orders = visit.rxCount + visit.labCount + visit.poctCount;
  return (
    <Row wrap>
      <StatusBadge
        label={`1. Dx & ICD: ${isDiagnosed ? 'Ready ✓' : 'Optional'}`}
        tone={isDiagnosed ? 'success' : 'neutral'}
      />
      <StatusBadge label={`2. SOAP: ${soap}`} tone={isSoapConfirmed ? 'success' : 'warning'} />
      <StatusBadge label={`3. Orders: ${orders} active`} tone={orders ? 'info' : 'neutral'} />
      <StatusBadge
        label={`4. Follow-Up: ${hasFollowUp ? timeframe : 'None'}`}
        tone={hasFollowUp ? 'success' : 'neutral'}
      />
    </Row>
  );
}

function WrappedUp({ result, visit }: { result: HandoffResult; visit: WrapUpProps }) {
  const lines = handoffLines(result);
  return (
    <Card tone="success" tinted elevation="none" gap="sm">
      <Text strong tone="success" role="alert">
        ✅ Visit Wrapped Up & Completed
      </Text>
      <Bullets lines={lines.length ? lines : ['Encounter closed and clinical summary saved.']} variant="caption" />
      <WaysOn visit={visit} />
    </Card>
  );
}

/** It was ended by a colleague, or by a completion that got no answer: only the record can tell how. */
function OverMeanwhile({ visit }: { visit: WrapUpProps }) {
  const { status = 'completed', diagnosis = '', note = '' } = visit.consultation ?? {};
  const lost = [unsaved(visit.diagnosis, diagnosis), unsaved(visit.clinicalNote, note)].filter(Boolean);
  return (
    <Card tone={lost.length ? 'warning' : 'neutral'} tinted elevation="none" gap="sm">
      <Text strong role="alert">{`This visit is ${inWords(status)}.`}</Text>
      {lost.length > 0 && (
        <>
          <Caption text="Not saved, and kept for an addendum:" />
          <Bullets lines={lost} variant="caption" />
        </>
      )}
      <WaysOn visit={visit} />
    </Card>
  );
}

function WaysOn({ visit }: { visit: WrapUpProps }) {
  const proceed = () => {
    visit.onClose();
    visit.onProceedNextCase();
  };
  return (
    <Row equal={200} top="sm">
      <Button label="🩺 Proceed to Next Case →" size="sm" onPress={proceed} />
      <Button label="Stay" variant="outline" size="sm" onPress={visit.onClose} />
    </Row>
  );
}
