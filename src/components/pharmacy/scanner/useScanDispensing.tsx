import { useState } from 'react';

import { openPrescription } from '@/components/queue/links';
import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { getErrorMessage, hasStatus, isRefusal, leavesOpen } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { stepOn } from '@/ui/step';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useFront } from '@/ui/useFront';

import { PartialDispenseRemSheet } from '../dispensing/PartialDispenseRemSheet';
import { PatientCodeSheet } from '../dispensing/PatientCodeSheet';
import { needsConnection, obstacleOf } from '../dispensing/refusals';
import { RemainderSheet } from '../dispensing/RemainderSheet';
import {
  hasWaitingDispense,
  mayWait,
  type RemainderPrescription,
  sendDispense,
  withCode,
} from '../dispensing/dispense';
import { canRepeat, repeatOf, type Sent, standingOf, wholeStandingOf } from '../dispensing/standing';
import { eligibleFor, usePartnerPharmacies } from '../partners';
import { readSiteCopy, siteCopyOf } from './resolve';

/** What a scan has made known of a prescription. */
export interface Scanned {
  id: string;
  number?: string;
  /** The site's own, with its quantities. */
  copy?: Prescription;
}

type Step =
  | { sheet: 'code'; what: string; confirm: (code: string) => void }
  | { sheet: 'partial'; of: Prescription; lost?: Sent }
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
  const siteCopy = (id: string) => siteCopyOf(facilityId, id);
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

  const dispenseWhole = (of: Scanned, otpCode?: string) => {
    const options = { mayWait: false, from: of.copy?.medications };
    return run(`whole ${of.id}`, () => sendDispense(of.id, { kind: 'full', body: { otpCode } }, options), {
      about: `Rx ${of.number ?? of.id}`,
      check: () => hasWaitingDispense(of.id) && DISPENSE_WAITS,
      step: stepOn(of.copy, wholeStandingOf, () => (of.copy ? readSiteCopy(facilityId, of.id) : siteCopy(of.id))),
      ok: 'Whole-pack prescription dispensed',
      word: (failure) =>
        obstacleOf(failure) === 'code' ? null : getErrorMessage(failure, 'Could not dispense prescription'),
      then: () => goTo(),
      otherwise: (failure) =>
        obstacleOf(failure) === 'code'
          ? goTo({ sheet: 'code', what: 'whole-pack', confirm: (typed) => void dispenseWhole(of, typed) })
          : handOverForIdentity(of.id, failure),
    });
  };

  const openPartial = ({ id, copy: known }: Scanned) =>
    run(
      'lines',
      async () =>
        (await readSiteCopy(facilityId, id).catch((failure: unknown) => {
          if (hasStatus(failure, 404)) throw failure;
        })) ?? known,
      {
        refusals: { 404: 'Claim this prescription for your pharmacy first.' },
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
      },
    );

  const dispensePart = (of: Prescription, sent: Sent, stand = standingOf) => {
    const { dispense, from } = sent;
    const { otpCode } = dispense.body;
    let latest = of;
    const readNow = async () => (latest = await readSiteCopy(facilityId, of.id));
    return run(`part ${of.id}`, () => sendDispense(of.id, dispense, { mayWait: mayWait(of) && !otpCode, from }), {
      about: `Rx ${of.number ?? of.id}`,
      step: stepOn({ ...of, medications: from }, stand, readNow),
      ok: ({ queued }) => (queued ? 'Partial dispense saved offline — will sync' : 'Partial dispense (-REM) recorded'),
      word: (failure) => {
        const obstacle = obstacleOf(failure);
        if (obstacle === 'code') return null;
        return obstacle === 'noAnswer'
          ? needsConnection(of)
          : getErrorMessage(failure, 'Could not record partial dispense');
      },
      then: ({ remainder }) => goTo(remainder && { sheet: 'remainder', remainder }),
      otherwise: (failure) => {
        if (obstacleOf(failure) === 'code') {
          const confirm = (typed: string) => void dispensePart(of, { ...sent, dispense: withCode(dispense, typed) });
          return goTo({ sheet: 'code', what: 'partial', confirm });
        }
        const isLost = leavesOpen(failure) || (!isRefusal(failure) && stand !== standingOf);
        // Only a typed code is worth another try from its sheet.
        if (isLost || !otpCode) setStep({ sheet: 'partial', of: latest, lost: isLost ? sent : undefined });
        return handOverForIdentity(of.id, failure);
      },
    });
  };

  const close = () => goTo();
  const lost = step?.sheet === 'partial' ? step.lost : undefined;
  const sheets = (
    <>
      {step?.sheet === 'code' && (
        <PatientCodeSheet
          title="Controlled Substance OTP"
          text={`Enter the patient's 6-digit OTP to authorize ${step.what} dispensing.`}
          verb="Verify OTP & Dispense"
          code={code}
          busy={busy()}
          onChange={setCode}
          onConfirm={step.confirm}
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
          onSendAgain={
            lost && canRepeat(lost, step.of) ? () => void dispensePart(step.of, lost, repeatOf(lost)) : undefined
          }
          onSubmitPartialDispense={(body) =>
            dispensePart(step.of, { dispense: { kind: 'partial', body }, from: step.of.medications })
          }
          onClose={close}
        />
      )}
      {step?.sheet === 'remainder' && <RemainderSheet remainder={step.remainder} onClose={close} />}
    </>
  );
  // While a write is under way no other code is read: its answer would land on that one's result.
  return { siteCopy, claim, dispenseWhole, openPartial, handOver, busy, sheets, isOpen: step !== undefined || busy() };
}

const DISPENSE_WAITS =
  'A dispense of this prescription is still waiting on this device. Hand nothing more over until it has been sent.';
