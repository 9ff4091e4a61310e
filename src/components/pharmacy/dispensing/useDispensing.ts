import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getErrorMessage, isRefusal, leavesOpen } from '@/core/api/errors';
import type { Prescription } from '@/core/rules/clinical/prescription';
import type { AccessRefusal } from '@/ui/AccessErrorState';
import { goBackOr } from '@/ui/goBackOr';
import { stepOn } from '@/ui/step';
import { toast } from '@/ui/toast';
import { useDraft } from '@/ui/useDraft';
import { useKept } from '@/ui/useKept';

import type { Desk } from '../prescription/desk';
import {
  type Dispensed,
  itemsOf,
  mayWait,
  type RemainderPrescription,
  sendDispense,
  useWaitingDispense,
  withCode,
} from './dispense';
import { bannerOf, needsConnection, type Obstacle, obstacleOf, tierOf } from './refusals';
import type { Dispense } from './selection';
import { canRepeat, repeatOf, type Sent, standingOf } from './standing';

export type Dispensing = ReturnType<typeof useDispensing>;

export const NO_LONGER_HERE = 'This prescription is no longer at this pharmacy.';

/**
 * A dispense from its button to its record. Where the server asks for the patient's code or ID first, the very request
 * that it refused is held, and goes out again once that is there.
 */
export function useDispensing(rx: Prescription, isGone: boolean, desk: Desk, onDispensed: () => void) {
  const { run, reload, readNow, give, noteGiven } = desk;
  const isWaiting = useWaitingDispense(rx.id);
  // Whoever has left it open finds it on coming back: with the follow-up's PIN, should the part have been recorded.
  const [lost, setLost] = useKept<Sent | undefined>(`unanswered dispense ${rx.id}`, undefined);
  const [sheet, setSheet] = useState<'partial' | 'code' | 'id' | undefined>(
    lost?.dispense.kind === 'partial' ? 'partial' : undefined,
  );
  const [code, setCode] = useState('');
  const [banner, setBanner] = useState<AccessRefusal>();
  const [toldTier, setToldTier] = useState(0);
  // Its PIN is shown nowhere else: who has gone on to the next patient finds it on coming back.
  const [remainder, setRemainder] = useDraft<RemainderPrescription | undefined>(`remainder ${rx.id}`, undefined);
  // The ID check answers late, and must then know whether the pharmacist has given the dispense up meanwhile.
  const held = useRef<{ sent: Sent; obstacle: Obstacle }>(undefined);

  const onArrived = useEffectEvent(() => {
    noteGiven();
    void reload();
  });
  const wasWaiting = useRef(isWaiting);
  useEffect(() => {
    if (wasWaiting.current && !isWaiting) onArrived();
    wasWaiting.current = isWaiting;
  }, [isWaiting]);

  const submit = (sent: Sent, stand = standingOf) => {
    const { dispense, from } = sent;
    const send = async () => {
      setBanner(undefined);
      held.current = undefined;
      const options = { mayWait: mayWait(rx) && !dispense.body.otpCode, from };
      try {
        const outcome = await give(() => sendDispense(rx.id, dispense, options));
        setLost(undefined);
        setRemainder(outcome.remainder);
        return outcome;
      } catch (failure) {
        setLost(leavesOpen(failure) ? sent : undefined);
        throw failure;
      }
    };
    void run('dispense', send, {
      check: () => isGone && NO_LONGER_HERE,
      step: stepOn({ ...rx, medications: from }, stand, readNow),
      ok: (outcome) => newsOf(dispense, outcome),
      word: (failure) => wordsOf(failure, rx, dispense),
      otherwise: (failure) => handleDispenseApiError(failure, sent),
      then: () => {
        setSheet(undefined);
        setCode('');
        onDispensed();
      },
      refresh: reload,
      leave: ({ queued }) => queued && goBackOr('/(tabs)'),
    });
  };

  const handleDispenseApiError = (failure: unknown, sent: Sent) => {
    const isRefused = isRefusal(failure);
    // Nothing was sent: it stands as it was, for whoever presses again.
    if (!isRefused && !leavesOpen(failure)) return;
    const obstacle = obstacleOf(failure);
    held.current = { sent, obstacle };
    setBanner(bannerOf(failure));
    if (obstacle === 'code') setSheet('code');
    else if (obstacle === 'physicalId') {
      setToldTier(tierOf(failure));
      setSheet('id');
    } else if (isRefused && (obstacle !== 'other' || !sent.dispense.body.otpCode)) {
      // Only a typed code is worth another try from its sheet.
      setSheet(undefined);
    }
    if (isAlreadyDispensed(failure)) toast.info('Already dispensed');
  };

  return {
    isWaiting,
    sheet,
    banner,
    remainder,
    code,
    setCode,
    tier: toldTier || rx.verificationTier,
    submit: (dispense: Dispense) => submit({ dispense, from: rx.medications }),
    open: (which: 'partial' | 'id') => {
      held.current = undefined;
      setSheet(which);
    },
    close: () => {
      held.current = undefined;
      setLost(undefined);
      setSheet(undefined);
    },
    /** A part that had no answer, just as it was: also for the PIN that came with it. */
    sendAgain:
      lost?.dispense.kind === 'partial' && canRepeat(lost, rx) ? () => submit(lost, repeatOf(lost)) : undefined,
    closeRemainder: () => setRemainder(undefined),
    confirmCode: (typed: string) => {
      const { sent } = held.current ?? {};
      if (sent) submit({ ...sent, dispense: withCode(sent.dispense, typed) });
    },
    onVerified: () => {
      setBanner(undefined);
      setToldTier(0);
      if (held.current?.obstacle === 'physicalId') submit(held.current.sent);
      else void reload();
    },
    // The check may end when its sheet has long made way for another.
    closeIdCheck: () => {
      if (held.current?.obstacle === 'physicalId') held.current = undefined;
      setSheet((now) => (now === 'id' ? undefined : now));
    },
  };
}

const isAlreadyDispensed = (failure: unknown): boolean =>
  obstacleOf(failure) === 'conflict' && /already dispensed/i.test(getErrorMessage(failure));

/** None where a sheet says it, or a quieter toast. */
function wordsOf(failure: unknown, rx: Prescription, { body }: Dispense): string | null {
  const obstacle = obstacleOf(failure);
  if (obstacle === 'noAnswer') return needsConnection(rx);
  if (obstacle === 'code') return body.otpCode ? 'Invalid OTP, try again' : null;
  return isAlreadyDispensed(failure) ? null : (bannerOf(failure)?.message ?? getErrorMessage(failure));
}

function newsOf({ kind, body }: Dispense, { queued }: Dispensed): string {
  if (kind === 'partial') {
    return queued ? `Partial dispense (${itemsOf(body)}) saved offline — will sync` : 'Partial dispense recorded';
  }
  if (queued) return 'Saved offline — will sync';
  return body.paymentMode === 'cash' ? 'Dispensed' : 'Dispensed on Credit / Pay Later';
}
