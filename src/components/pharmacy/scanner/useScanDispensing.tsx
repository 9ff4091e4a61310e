import { useState } from 'react';

import { openPrescription } from '@/components/queue/links';
import { type PartialDispenseRequest, pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useFront } from '@/ui/useFront';

import { PartialDispenseRemSheet } from '../dispensing/PartialDispenseRemSheet';
import { PatientCodeSheet } from '../dispensing/PatientCodeSheet';
import { needsConnection, obstacleOf } from '../dispensing/refusals';
import { RemainderSheet } from '../dispensing/RemainderSheet';
import { hasWaitingDispense, mayWait, type RemainderPrescription, sendDispense } from '../dispensing/dispense';
import { eligibleFor, usePartnerPharmacies } from '../partners';
import { siteCopyOf } from './resolve';

/** What a scan has made known of a prescription. */
export interface Scanned {
  id: string;
  number?: string;
  /** The site's own, with its quantities. */
  copy?: Prescription;
}

type Step =
  | { sheet: 'code'; of: Scanned }
  | { sheet: 'partial'; of: Prescription; lost?: PartialDispenseRequest }
  | { sheet: 'remainder'; remainder: RemainderPrescription };

export type ScanDispensing = ReturnType<typeof useScanDispensing>;

/** Claiming and dispensing straight from a scan. A step of identity is left to the prescription's own screen. */
export function useScanDispensing(facilityId: string, clearScan: () => void) {
  const { run, busy } = useAction({ exclusive: true });
  const front = useFront();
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
  const needsIdentity = (failure: unknown) => ['physicalId', 'verification'].includes(obstacleOf(failure));
  const handOverForIdentity = (id: string, failure: unknown) =>
    needsIdentity(failure) && front.isInFront() && handOver(id);

  const claim = ({ id, number = id }: Scanned) =>
    run('claim', () => pharmacyApi.claimWalkIn({ prescriptionCode: id }), {
      about: `Rx ${number}`,
      ok: (answer) => text(fieldsOf(answer).message) ?? 'Prescription claimed into your queue!',
      fail: 'Failed to claim prescription',
      then: () => goTo(),
      open: () => openPrescription(id),
    });

  const dispenseWhole = (of: Scanned, otpCode?: string) =>
    run('whole', () => sendDispense(of.id, { kind: 'full', body: { otpCode } }, { mayWait: false }), {
      about: `Rx ${of.number ?? of.id}`,
      check: () => hasWaitingDispense(of.id) && DISPENSE_WAITS,
      ok: 'Whole-pack prescription dispensed',
      word: (failure) =>
        obstacleOf(failure) === 'code' ? null : getErrorMessage(failure, 'Could not dispense prescription'),
      then: () => goTo(),
      otherwise: (failure) =>
        obstacleOf(failure) === 'code' ? goTo({ sheet: 'code', of }) : handOverForIdentity(of.id, failure),
    });

  const openPartial = ({ id, copy: known }: Scanned) =>
    run('lines', async () => (await siteCopyOf(facilityId, id)) ?? known, {
      check: () => hasWaitingDispense(id) && DISPENSE_WAITS,
      then: (copy) => {
        if (copy?.medications.length) {
          partners.loadOnce();
          return goTo({ sheet: 'partial', of: { ...copy, id } });
        }
        // By the code alone nobody knows how much was prescribed: 1 of 30 tablets would read as all of it.
        toast.error(
          copy
            ? 'No medication lines found for partial dispense. Open Prescription Details.'
            : 'The prescribed quantities could not be read. Dispense from the prescription itself.',
        );
        goTo();
      },
      open: (copy) => copy?.medications.length || openPrescription(id),
    });

  const dispensePart = (of: Prescription, body: PartialDispenseRequest) =>
    run('part', () => sendDispense(of.id, { kind: 'partial', body }, { mayWait: mayWait(of), from: of.medications }), {
      about: `Rx ${of.number ?? of.id}`,
      ok: ({ queued }) => (queued ? 'Partial dispense saved offline — will sync' : 'Partial dispense (-REM) recorded'),
      word: (failure) =>
        obstacleOf(failure) === 'noAnswer'
          ? needsConnection(of)
          : getErrorMessage(failure, 'Could not record partial dispense'),
      then: ({ remainder }) => goTo(remainder && { sheet: 'remainder', remainder }),
      otherwise: (failure) => {
        setStep({ sheet: 'partial', of, lost: isAmbiguousApiFailure(failure) ? body : undefined });
        handOverForIdentity(of.id, failure);
      },
    });

  const close = () => goTo();
  const lost = step?.sheet === 'partial' ? step.lost : undefined;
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
          onConfirm={(typed) => dispenseWhole(step.of, typed)}
          onClose={close}
        />
      )}
      {step?.sheet === 'partial' && (
        <PartialDispenseRemSheet
          key={step.of.id}
          prescription={step.of}
          initialMedications={step.of.medications}
          pharmacies={eligibleFor(step.of, partners.list)}
          submitting={busy()}
          onSendAgain={lost && (() => void dispensePart(step.of, lost))}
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

const DISPENSE_WAITS =
  'A dispense of this prescription is still waiting on this device. Hand nothing more over until it has been sent.';
