import { useRef, useState } from 'react';

import { getErrorMessage, isRefusal, leavesOpen } from '@/core/api/errors';
import { soon } from '@/core/base/within';
import type { Prescription } from '@/core/rules/clinical/prescription';
import type { AccessRefusal } from '@/ui/AccessErrorState';
import { goBackOr } from '@/ui/screens/goBackOr';
import { stepOn } from '@/ui/sending/step';
import { useDraft } from '@/ui/sending/useDraft';
import { useKept } from '@/ui/sending/useKept';
import { toast } from '@/ui/toast';

import type { Desk } from '../prescription/desk';
import {
  DISPENSE_WAITS,
  type Dispensed,
  hasWaitingDispense,
  itemsOf,
  mayWait,
  type RemainderPrescription,
  sendDispense,
  withCode,
} from './dispense';
import { bannerOf, needsConnection, type Obstacle, obstacleOf, tierOf } from './refusals';
import type { Dispense } from './selection';
import { canRepeat, repeatOf, type Sent, standingOf, wholeStandingOf } from './standing';

export type Dispensing = ReturnType<typeof useDispensing>;

interface Place extends Pick<Desk, 'run' | 'give' | 'reload'> {
  readNow: (dispense: Dispense) => Promise<Prescription>;
  isGone?: boolean;
  onDispensed: (outcome: Dispensed) => unknown;
  /** From a scan: leads to the prescription's own screen, which is where an identity is checked. */
  handOver?: () => void;
}

export const NO_LONGER_HERE = 'This prescription is no longer at this pharmacy.';

/**
 * A dispense from its button to its record, wherever that button is. Where the server asks for the patient's code or ID
 * first, the very request that it refused is held, and goes out again once that is there.
 */
export function useDispensing(rx: Prescription, place: Place) {
  const { run, give, readNow, reload, isGone, onDispensed, handOver } = place;
  // Whoever has left it open finds it on coming back: with the follow-up's PIN, should the part have been recorded.
  const [lost, setLost] = useKept<Sent | undefined>(`unanswered dispense ${rx.id}`, undefined);
  const [sheet, setSheet] = useState<'partial' | 'code' | 'id' | undefined>(
    lost && rx.medications.length > 0 ? 'partial' : undefined,
  );
  const [code, setCode] = useState('');
  const [banner, setBanner] = useState<AccessRefusal>();
  const [toldTier, setToldTier] = useState(0);
  // Its PIN is shown nowhere else: who has gone on to the next patient finds it on coming back.
  const [remainder, setRemainder] = useDraft<RemainderPrescription | undefined>(`remainder ${rx.id}`, undefined);
  // The ID check answers late, and must then know whether the pharmacist has given the dispense up meanwhile.
  const held = useRef<{ sent: Sent; obstacle: Obstacle }>(undefined);

  const submit = (sent: Sent, read = readNow) => {
    const { dispense, from } = sent;
    const { otpCode } = dispense.body;
    const isPart = dispense.kind === 'partial';
    // It is handed over as it is scanned, now or not at all.
    const isPack = !!handOver && !isPart;
    const send = async () => {
      setBanner(undefined);
      held.current = undefined;
      const options = { mayWait: !isPack && mayWait(rx) && !otpCode, from };
      try {
        const outcome = await give(() => sendDispense(rx.id, dispense, options));
        setLost(undefined);
        setRemainder(outcome.remainder);
        return outcome;
      } catch (failure) {
        setLost(isPart && leavesOpen(failure) ? sent : undefined);
        throw failure;
      }
    };
    const stand = isPack ? wholeStandingOf : sent === lost ? repeatOf(sent) : standingOf;
    void run(isPack ? 'pack' : 'dispense', send, {
      check: () => (isGone && NO_LONGER_HERE) || (hasWaitingDispense(rx.id) && DISPENSE_WAITS),
      step: stepOn({ ...rx, medications: from }, stand, () => read(dispense)),
      ok: (outcome) => (handOver ? scanNewsOf : newsOf)(dispense, outcome),
      word: (failure) => {
        const obstacle = obstacleOf(failure);
        if (obstacle === 'noAnswer' && !isPack) return needsConnection(rx);
        if (obstacle === 'code') return otpCode && !handOver ? 'Invalid OTP, try again' : null;
        if (isAlreadyDispensed(failure) && !handOver) return null;
        return bannerOf(failure)?.message ?? getErrorMessage(failure, handOver && SCAN_FAILURES[dispense.kind]);
      },
      otherwise: (failure) => {
        const isLost = leavesOpen(failure);
        // Nothing was sent: it stands as it was, for whoever presses again.
        if (!isLost && !isRefusal(failure)) return;
        const obstacle = obstacleOf(failure);
        held.current = { sent, obstacle };
        setBanner(bannerOf(failure));
        if (obstacle === 'code') {
          if (handOver) setCode('');
          setSheet('code');
        } else if (isLost) {
          // Sent again as it was, a part also gives the PIN that came with its answer.
          if (isPart) setSheet('partial');
        } else if (handOver) {
          if (obstacle === 'physicalId' || obstacle === 'verification') handOver();
        } else if (obstacle === 'physicalId') {
          setToldTier(tierOf(failure));
          setSheet('id');
        } else {
          // Only a typed code is worth another try from its sheet.
          if (obstacle !== 'other' || !otpCode) setSheet(undefined);
          if (isAlreadyDispensed(failure)) toast.info('Already dispensed');
        }
      },
      then: (outcome) => {
        setSheet(undefined);
        setCode('');
        onDispensed(outcome);
      },
      refresh: reload,
      leave: ({ queued }) => queued && !handOver && goBackOr('/(tabs)'),
    });
  };

  // After an ID check there is no button to press again: if it can't be read, it goes by the record on show.
  const readOrShown = (dispense: Dispense) =>
    soon(readNow(dispense), 5_000).catch((failure: unknown) => (isRefusal(failure) ? Promise.reject(failure) : rx));

  return {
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
    /** A part that had no answer, just as it was. */
    sendAgain: lost && canRepeat(lost, rx) ? () => submit(lost) : undefined,
    closeRemainder: () => setRemainder(undefined),
    confirmCode: (typed: string) => {
      const { sent } = held.current ?? {};
      if (sent) submit({ ...sent, dispense: withCode(sent.dispense, typed) });
    },
    onVerified: () => {
      setBanner(undefined);
      setToldTier(0);
      if (held.current?.obstacle === 'physicalId') submit(held.current.sent, readOrShown);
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

function newsOf({ kind, body }: Dispense, { queued }: Dispensed): string {
  if (kind === 'partial') {
    return queued ? `Partial dispense (${itemsOf(body)}) saved offline — will sync` : 'Partial dispense recorded';
  }
  if (queued) return 'Saved offline — will sync';
  return body.paymentMode === 'cash' ? 'Dispensed' : 'Dispensed on Credit / Pay Later';
}

function scanNewsOf({ kind }: Dispense, { queued }: Dispensed): string {
  if (kind === 'full') return 'Whole-pack prescription dispensed';
  return queued ? 'Partial dispense saved offline — will sync' : 'Partial dispense (-REM) recorded';
}

const SCAN_FAILURES = { full: 'Could not dispense prescription', partial: 'Could not record partial dispense' };
