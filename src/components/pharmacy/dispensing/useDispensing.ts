import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getErrorMessage, isRefusal, isAmbiguousApiFailure } from '@/core/api/errors';
import type { Prescription, PrescriptionLine } from '@/core/rules/clinical/prescription';
import type { AccessRefusal } from '@/ui/AccessErrorState';
import { goBackOr } from '@/ui/goBackOr';
import { toast } from '@/ui/toast';
import { useDraft } from '@/ui/useDraft';

import type { Desk } from '../prescription/desk';
import {
  type Dispense,
  type Dispensed,
  itemsOf,
  mayWait,
  type RemainderPrescription,
  sendDispense,
  useWaitingDispense,
  withCode,
} from './dispense';
import { bannerOf, needsConnection, type Obstacle, obstacleOf, tierOf } from './refusals';

/** A dispense and the lines that it was made for: it is the same one however often it goes out. */
interface Sent {
  dispense: Dispense;
  from: PrescriptionLine[];
}

export type Dispensing = ReturnType<typeof useDispensing>;

/**
 * A dispense from its button to its record. Where the server asks for the patient's code or ID first, the very request
 * that it refused is held, and goes out again once that is there.
 */
export function useDispensing(rx: Prescription, readAt: number | null, { run, reload }: Desk, onDispensed: () => void) {
  // The quantities on show lack what was sent since they were read, and what waits on the device.
  const [sentFrom, setSentFrom] = useState<number | null>();
  const isWaiting = useWaitingDispense(rx.id);
  const [sheet, setSheet] = useState<'partial' | 'code' | 'id'>();
  const [code, setCode] = useState('');
  const [banner, setBanner] = useState<AccessRefusal>();
  const [toldTier, setToldTier] = useState(0);
  // Its PIN is shown nowhere else: who has gone on to the next patient finds it on coming back.
  const [remainder, setRemainder] = useDraft<RemainderPrescription | undefined>(`remainder ${rx.id}`, undefined);
  // The ID check answers late, and must then know whether the pharmacist has given the dispense up meanwhile.
  const held = useRef<{ sent: Sent; obstacle: Obstacle }>(undefined);
  const [lost, setLost] = useState<Sent>();

  const onArrived = useEffectEvent(() => {
    setSentFrom(readAt);
    void reload();
  });
  const wasWaiting = useRef(isWaiting);
  useEffect(() => {
    if (wasWaiting.current && !isWaiting) onArrived();
    wasWaiting.current = isWaiting;
  }, [isWaiting]);

  const submit = (dispense: Dispense, madeFor?: PrescriptionLine[]) => {
    const from = madeFor ?? rx.medications;
    const send = async () => {
      setBanner(undefined);
      held.current = undefined;
      setSentFrom(readAt);
      const options = { mayWait: mayWait(rx) && !dispense.body.otpCode, from };
      const outcome = await sendDispense(rx.id, dispense, options);
      setRemainder(outcome.remainder);
      return outcome;
    };
    void run('dispense', send, {
      ok: (outcome) => newsOf(dispense, outcome),
      word: () => null,
      otherwise: (failure) => handleDispenseApiError(failure, { dispense, from }),
      then: () => {
        setSheet(undefined);
        setCode('');
        setLost(undefined);
        onDispensed();
      },
      refresh: reload,
      leave: ({ queued }) => queued && goBackOr('/(tabs)'),
    });
  };

  const handleDispenseApiError = (failure: unknown, sent: Sent) => {
    const { otpCode } = sent.dispense.body;
    const obstacle = obstacleOf(failure);
    const standing = bannerOf(failure);
    const message = standing?.message ?? getErrorMessage(failure);
    held.current = { sent, obstacle };
    setLost(isAmbiguousApiFailure(failure) ? sent : undefined);
    setBanner(standing);
    if (isRefusal(failure) && obstacle !== 'conflict') setSentFrom(undefined);
    if (obstacle === 'noAnswer') return toast.error(needsConnection(rx));
    if (obstacle === 'code') {
      setSheet('code');
      return otpCode && toast.error('Invalid OTP, try again');
    }
    if (obstacle === 'physicalId') {
      setToldTier(tierOf(failure));
      setSheet('id');
    } else if (!isAmbiguousApiFailure(failure) && (obstacle !== 'other' || !otpCode)) {
      // Only a typed code is worth another try from its sheet.
      setSheet(undefined);
    }
    if (obstacle === 'conflict' && /already dispensed/i.test(message)) toast.info('Already dispensed');
    else toast.error(message);
  };

  return {
    isWaiting,
    /** Until the prescription has been read again. */
    isBehind: isWaiting || sentFrom === readAt,
    sheet,
    banner,
    remainder,
    code,
    setCode,
    tier: toldTier || rx.verificationTier,
    submit,
    open: (which: 'partial' | 'id') => {
      held.current = undefined;
      setSheet(which);
    },
    close: () => {
      held.current = undefined;
      setLost(undefined);
      setSheet(undefined);
    },
    /** The try that had no answer, just as it was. */
    sendAgain: lost && (() => submit(lost.dispense, lost.from)),
    closeRemainder: () => setRemainder(undefined),
    confirmCode: (typed: string) =>
      held.current && submit(withCode(held.current.sent.dispense, typed), held.current.sent.from),
    onVerified: () => {
      setBanner(undefined);
      setToldTier(0);
      if (held.current?.obstacle === 'physicalId') submit(held.current.sent.dispense, held.current.sent.from);
      else void reload();
    },
    // The check may end when its sheet has long made way for another.
    closeIdCheck: () => {
      if (held.current?.obstacle === 'physicalId') held.current = undefined;
      setSheet((now) => (now === 'id' ? undefined : now));
    },
  };
}

function newsOf({ kind, body }: Dispense, { queued }: Dispensed): string {
  if (kind === 'partial') {
    return queued ? `Partial dispense (${itemsOf(body)}) saved offline — will sync` : 'Partial dispense recorded';
  }
  if (queued) return 'Saved offline — will sync';
  return body.paymentMode === 'cash' ? 'Dispensed' : 'Dispensed on Credit / Pay Later';
}
