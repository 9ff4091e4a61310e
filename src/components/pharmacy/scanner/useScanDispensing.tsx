import { useState } from 'react';

import { openPrescription } from '@/components/queue/links';
import { type PartialDispenseRequest, pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import type { PrescriptionLine } from '@/core/rules/clinical/prescription';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';

import { PartialDispenseRemSheet } from '../dispensing/PartialDispenseRemSheet';
import { PatientCodeSheet } from '../dispensing/PatientCodeSheet';
import { NEEDS_CONNECTION, obstacleOf } from '../dispensing/refusals';
import { RemainderSheet } from '../dispensing/RemainderSheet';
import { type RemainderPrescription, useDispenser } from '../dispensing/useDispenser';
import { usePartnerPharmacies } from '../partners';
import { siteCopyOf } from './resolve';

/** What a scan has made known of a prescription. */
export interface Scanned {
  id: string;
  number?: string;
  patientName?: string;
  requiresOtp?: boolean;
  medications: PrescriptionLine[];
}

type Step =
  | { sheet: 'code'; id: string }
  | { sheet: 'partial'; of: Scanned }
  | { sheet: 'remainder'; remainder: RemainderPrescription };

export type ScanDispensing = ReturnType<typeof useScanDispensing>;

/** Claiming and dispensing straight from a scan. A step of identity is left to the prescription's own screen. */
export function useScanDispensing(facilityId: string, clearScan: () => void) {
  const { run, busy } = useAction({ exclusive: true });
  const dispenser = useDispenser();
  const partners = usePartnerPharmacies();
  const [step, setStep] = useState<Step>();
  const [code, setCode] = useState('');

  const goTo = (next?: Step) => {
    clearScan();
    setCode('');
    setStep(next);
  };
  const handOver = (id: string) => {
    goTo();
    openPrescription(id);
  };
  const handOverForIdentity = (id: string, failure: unknown) =>
    ['physicalId', 'verification'].includes(obstacleOf(failure)) && handOver(id);

  const claim = (id: string) =>
    run('claim', () => pharmacyApi.claimWalkIn({ prescriptionCode: id }), {
      ok: (answer) => text(fieldsOf(answer).message) ?? 'Prescription claimed into your queue!',
      fail: 'Failed to claim prescription',
      tellLate: true,
      then: () => handOver(id),
    });

  const dispenseWhole = (id: string, otpCode?: string) =>
    run('whole', () => dispenser(id, { kind: 'full', body: { otpCode } }, { mayWait: false }), {
      ok: 'Whole-pack prescription dispensed',
      word: (failure) =>
        obstacleOf(failure) === 'code' ? null : getErrorMessage(failure, 'Could not dispense prescription'),
      tellLate: true,
      then: () => goTo(),
      otherwise: (failure) =>
        obstacleOf(failure) === 'code' ? goTo({ sheet: 'code', id }) : handOverForIdentity(id, failure),
    });

  const openPartial = (scanned: Scanned) =>
    run('lines', () => siteCopyOf(facilityId, scanned.id), {
      then: (copy) => {
        const medications = copy?.medications.length ? copy.medications : scanned.medications;
        if (!medications.length) {
          toast.error('No medication lines found for partial dispense. Open Prescription Details.');
          return handOver(scanned.id);
        }
        const number = copy?.number ?? scanned.number;
        const patientName = copy?.patientName ?? scanned.patientName;
        const requiresOtp = copy?.requiresOtp ?? scanned.requiresOtp;
        partners.loadOnce();
        goTo({ sheet: 'partial', of: { id: scanned.id, number, patientName, requiresOtp, medications } });
      },
    });

  const dispensePart = ({ id, requiresOtp }: Scanned, body: PartialDispenseRequest) =>
    run('part', () => dispenser(id, { kind: 'partial', body }, { mayWait: !requiresOtp }), {
      ok: ({ queued }) => (queued ? 'Partial dispense saved offline — will sync' : 'Partial dispense (-REM) recorded'),
      word: (failure) =>
        obstacleOf(failure) === 'noAnswer'
          ? NEEDS_CONNECTION
          : getErrorMessage(failure, 'Could not record partial dispense'),
      tellLate: true,
      then: ({ remainder }) => goTo(remainder && { sheet: 'remainder', remainder }),
      otherwise: (failure) => handOverForIdentity(id, failure),
    });

  const close = () => goTo();
  const sheets = (
    <>
      {step?.sheet === 'code' && (
        <PatientCodeSheet
          title="Controlled Substance OTP"
          text="Enter the patient's 6-digit OTP to authorize whole-pack dispensing."
          verb="Verify OTP & Dispense"
          code={code}
          busy={busy()}
          onChange={setCode}
          onConfirm={(typed) => dispenseWhole(step.id, typed)}
          onClose={close}
        />
      )}
      {step?.sheet === 'partial' && (
        <PartialDispenseRemSheet
          key={step.of.id}
          prescription={step.of}
          initialMedications={step.of.medications}
          pharmacies={partners.list}
          submitting={busy()}
          onSubmitPartialDispense={(body) => dispensePart(step.of, body)}
          onClose={close}
        />
      )}
      {step?.sheet === 'remainder' && <RemainderSheet remainder={step.remainder} onClose={close} />}
    </>
  );
  // While a write is under way no other code is read: its answer would land on that one's result.
  return { claim, dispenseWhole, openPartial, handOver, busy, sheets, isOpen: step !== undefined || busy() };
}
