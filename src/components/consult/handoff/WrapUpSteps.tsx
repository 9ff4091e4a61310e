import type { ReactNode } from 'react';

import { STAND_INS } from '@/core/rules/clinical/diagnosis';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Chip } from '@/ui/Chip';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';

import { FOLLOW_UP_TIMEFRAMES } from './handoff';
import { saveWritten, type StepProps } from './wrapUp';

export function DiagnosisStep({ visit, checklist, tick, isLocked }: StepProps) {
  const { diagnosis, setDiagnosis, savingDx } = visit;
  const suggestions = (visit.ddxData?.differentials ?? []).slice(0, 3).map((one) => one.diagnosis);
  return (
    <Step title="1. Diagnosis & ICD">
      {visit.canDx ? (
        <>
          {suggestions.length > 0 && (
            <Row wrap>
              {suggestions.map((suggested, place) => (
                <Chip
                  key={place}
                  label={`+ ${suggested}`}
                  selected={suggested.toLowerCase() === diagnosis.trim().toLowerCase()}
                  onPress={() => setDiagnosis(suggested)}
                />
              ))}
            </Row>
          )}
          <Input
            label="Working / Final Diagnosis"
            placeholder="Enter working or final diagnosis (optional for orders)"
            editable={!isLocked}
            value={diagnosis}
            onChangeText={setDiagnosis}
          />
          <Input
            label="ICD-10 Code (optional)"
            placeholder="e.g. B54, N39.0"
            autoCapitalize="characters"
            editable={!isLocked}
            value={checklist.icdCode}
            onChangeText={(icdCode) => tick({ icdCode })}
          />
          <Button
            label={savingDx ? 'Saving…' : '💾 Save Diagnosis & Refresh DDx'}
            variant="secondary"
            size="sm"
            loading={savingDx}
            onPress={() => void visit.onSaveDiagnosis(diagnosis, visit.clinicalNote || undefined)}
          />
        </>
      ) : (
        <Caption text={visit.consultation?.diagnosis || 'Diagnosis pending prescribing clinician assessment.'} />
      )}
    </Step>
  );
}

export function SoapStep({ visit, checklist: { isSoapConfirmed }, tick, isLocked }: StepProps) {
  const unconfirmed = visit.clinicalNote.trim() ? 'Draft' : 'Draft / Optional';
  const confirm = async () => tick({ isSoapConfirmed: await saveWritten(visit, STAND_INS.wrappedUp) });
  return (
    <Step
      title="2. SOAP Confirm"
      aside={
        <Caption tone={isSoapConfirmed ? 'success' : 'warning'} text={isSoapConfirmed ? 'Confirmed ✓' : unconfirmed} />
      }
    >
      <Notice
        tone="info"
        text="Mid-visit Lab, POCT, and e-Rx orders stay 100% unlocked even while SOAP is still draft or blank."
      />
      <Input
        label="Clinical / SOAP Note"
        placeholder="S / O / A / P summary..."
        multiline
        editable={!isLocked}
        value={visit.clinicalNote}
        onChangeText={visit.setClinicalNote}
      />
      <Button
        label={isSoapConfirmed ? '✓ SOAP Confirmed' : 'Confirm SOAP'}
        variant={isSoapConfirmed ? 'secondary' : 'outline'}
        size="sm"
        loading={visit.savingDx}
        onPress={() => void confirm()}
      />
    </Step>
  );
}

export function OrdersStep({ visit }: StepProps) {
  const orders = [
    ['💊 e-Prescribe', visit.rxCount, 'outline', visit.onOpenPrescribe],
    ['🧪 Order Lab Tests', visit.labCount, 'outline', visit.onOpenLabOrder],
    ['⚡ Order Rapid Test (POCT)', visit.poctCount, 'secondary', visit.onOpenPoctOrder],
    ['🩻 Order Radiology', visit.radCount, 'outline', visit.onOpenRadiologyOrder],
  ] as const;
  const leaveFor = (open: () => void) => () => {
    visit.onClose();
    open();
  };
  return (
    <Step title="3. e-Rx & Lab/POCT Orders" aside={<Caption tone="success" text="Always unlocked" />}>
      {visit.canRx ? (
        <Row equal={220}>
          {orders.map(
            ([label, count, variant, open]) =>
              open && (
                <Button
                  key={label}
                  label={count ? `${label} (${count})` : label}
                  variant={variant}
                  size="sm"
                  onPress={leaveFor(open)}
                />
              ),
          )}
        </Row>
      ) : (
        <Caption text="Order creation is restricted to prescribing clinicians." />
      )}
      <Button
        label="🏥 Partner Pharmacy / Full Handoff Options…"
        variant="ghost"
        size="sm"
        onPress={leaveFor(visit.onOpenFullHandoff)}
      />
    </Step>
  );
}

export const FollowUpStep = ({ checklist: { hasFollowUp, timeframe, purpose }, tick }: StepProps) => (
  <Step
    title="4. Follow-Up"
    aside={
      <Chip
        label={hasFollowUp ? `Scheduled: ${timeframe} ✓` : '+ Schedule Follow-Up'}
        selected={hasFollowUp}
        onPress={() => tick({ hasFollowUp: !hasFollowUp })}
      />
    }
  >
    {hasFollowUp && (
      <>
        <Choices
          label="Timeframe"
          hideLabel
          options={FOLLOW_UP_TIMEFRAMES}
          value={timeframe}
          onChange={(chosen: string) => tick({ timeframe: chosen })}
        />
        <Input
          label="Follow-Up Purpose (optional)"
          placeholder="e.g. Review lab results and response"
          value={purpose}
          onChangeText={(typed) => tick({ purpose: typed })}
        />
      </>
    )}
  </Step>
);

const Step = ({ title, aside, children }: { title: string; aside?: ReactNode; children: ReactNode }) => (
  <Card elevation="none" gap="md">
    <CardHead title={title}>{aside}</CardHead>
    {children}
  </Card>
);
