import { useRef, useState } from 'react';

import { getErrorMessage, isRefusal, leavesOpen } from '@/core/api/errors';
import type { Prescription } from '@/core/rules/clinical/prescription';
import type { AccessRefusal } from '@/ui/AccessErrorState';
import { goBackOr } from '@/ui/screens/goBackOr';
import { stepOn } from '@/ui/sending/step';
import type { ActionWords } from '@/ui/sending/useAction';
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
import { canRepeat, repeatOf, type Sent, standingOf } from './standing';

export type Dispensing = ReturnType<typeof useDispensing>;

interface Place extends Pick<Desk, 'run' | 'give' | 'reload'> {
  readNow: (dispense: Dispense) => Promise<Prescription>;
  isGone?: boolean;
  onDispensed: (outcome: Dispensed) => unknown;
  /** Where it isn't the prescription's own screen. */
  mannerOf?: (dispense: Dispense) => Manner;
}

/** What a place says and does in its own way. */
interface Manner extends Pick<ActionWords<Dispensed>, 'about' | 'ok' | 'fail' | 'refusals' | 'refresh' | 'leave'> {
  /** The button, as `busy` knows it. */
  name: string;
  /** From where it may be handed over, if it doesn't go by the quantities on show. */
  stand?: typeof standingOf;
  /** It never waits on the device. */
  isNow?: boolean;
  /** Said of a wrong code. Without it, the boxes are emptied. */
  wrongCode?: string;
  /** What follows a refusal that no code can mend. */
  onRefused: (failure: unknown) => void;
}

export const NO_LONGER_HERE = 'This prescription is no longer at this pharmacy.';

/**
 * A dispense from its button to its record, wherever that button is. Where the server asks for the patient's code or ID
 * first, the very request that it refused is held, and goes out again once that is there.
 */
export function useDispensing(rx: Prescription, place: Place) {
  const { run, give, readNow, reload, isGone, onDispensed } = place;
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

  const mannerHere = (dispense: Dispense): Manner => ({
    name: 'dispense',
    ok: (outcome) => newsOf(dispense, outcome),
    refusals: { 409: (failure) => (isAlreadyDispensed(failure) ? null : failure.message) },
    wrongCode: 'Invalid OTP, try again',
    onRefused: (failure) => {
      const obstacle = obstacleOf(failure);
      if (obstacle === 'physicalId') {
        setToldTier(tierOf(failure));
        setSheet('id');
      } else if (obstacle !== 'other' || !dispense.body.otpCode) {
        // Only a typed code is worth another try from its sheet.
        setSheet(undefined);
      }
      if (isAlreadyDispensed(failure)) toast.info('Already dispensed');
    },
    refresh: reload,
    leave: ({ queued }) => queued && goBackOr('/(tabs)'),
  });

  const submit = (sent: Sent, repeated?: typeof standingOf) => {
    const { dispense, from } = sent;
    const { otpCode } = dispense.body;
    const isPart = dispense.kind === 'partial';
    const { name, stand, isNow, wrongCode, onRefused, ...words } = (place.mannerOf ?? mannerHere)(dispense);
    const send = async () => {
      setBanner(undefined);
      held.current = undefined;
      const options = { mayWait: !isNow && mayWait(rx) && !otpCode, from };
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
    void run(name, send, {
      ...words,
      check: () => (isGone && NO_LONGER_HERE) || (hasWaitingDispense(rx.id) && DISPENSE_WAITS),
      step: stepOn({ ...rx, medications: from }, repeated ?? stand ?? standingOf, () => readNow(dispense)),
      word: (failure) => {
        const obstacle = obstacleOf(failure);
        if (obstacle === 'noAnswer' && !isNow) return needsConnection(rx);
        if (obstacle === 'code') return (otpCode && wrongCode) || null;
        return bannerOf(failure)?.message ?? getErrorMessage(failure, words.fail);
      },
      otherwise: (failure) => {
        const isLost = leavesOpen(failure);
        // Nothing was sent: it stands as it was, for whoever presses again.
        if (!isLost && !isRefusal(failure)) return;
        const obstacle = obstacleOf(failure);
        held.current = { sent, obstacle };
        setBanner(bannerOf(failure));
        if (obstacle === 'code') {
          if (!wrongCode) setCode('');
          setSheet('code');
        } else if (!isLost) onRefused(failure);
        // Sent again as it was, a part also gives the PIN that came with its answer.
        else if (isPart) setSheet('partial');
      },
      then: (outcome) => {
        setSheet(undefined);
        setCode('');
        onDispensed(outcome);
      },
    });
  };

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
    sendAgain: lost && canRepeat(lost, rx) ? () => submit(lost, repeatOf(lost)) : undefined,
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

function newsOf({ kind, body }: Dispense, { queued }: Dispensed): string {
  if (kind === 'partial') {
    return queued ? `Partial dispense (${itemsOf(body)}) saved offline — will sync` : 'Partial dispense recorded';
  }
  if (queued) return 'Saved offline — will sync';
  return body.paymentMode === 'cash' ? 'Dispensed' : 'Dispensed on Credit / Pay Later';
}
