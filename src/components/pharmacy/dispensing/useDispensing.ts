import { useRef, useState } from 'react';

import { isRefusal, leavesOpen } from '@/core/api/errors';
import { soon } from '@/core/base/within';
import type { Prescription } from '@/core/rules/clinical/prescription';
import type { AccessRefusal } from '@/ui/AccessErrorState';
import { stepOn } from '@/ui/sending/step';
import { useDraft } from '@/ui/sending/useDraft';
import { useKept } from '@/ui/sending/useKept';

import type { Desk } from '../prescription/desk';
import {
  DISPENSE_WAITS,
  type Dispensed,
  hasWaitingDispense,
  mayWait,
  type RemainderPrescription,
  sendDispense,
  withCode,
} from './dispense';
import { bannerOf, needsConnection, type Obstacle, obstacleOf, tierOf } from './refusals';
import type { Dispense } from './selection';
import { canRepeat, repeatOf, type Sent, standingOf, wholeStandingOf } from './standing';

export type Dispensing = ReturnType<typeof useDispensing>;

type SheetName = 'partial' | 'code' | 'id';

interface Sheets {
  show: (sheet?: SheetName) => void;
  setCode: (code: string) => void;
}

/** Where medicine is handed over: with its own words, and its own answer to a refusal. */
interface Place extends Pick<Desk, 'run' | 'give' | 'reload'> {
  readNow: (dispense: Dispense) => Promise<Prescription>;
  isGone?: boolean;
  newsOf: (dispense: Dispense, outcome: Dispensed) => string;
  /** What is said of a failure; null where something else says it. */
  wordsOf: (failure: unknown, dispense: Dispense) => string | null;
  onRefused: (failure: unknown, dispense: Dispense, sheets: Sheets) => void;
  onDispensed: (outcome: Dispensed) => unknown;
  leave?: (outcome: Dispensed) => void;
}

export const NO_LONGER_HERE = 'This prescription is no longer at this pharmacy.';

/**
 * A dispense from its button to its record, wherever that button is. Where the server asks for the patient's code or ID
 * first, the very request that it refused is held, and goes out again once that is there.
 */
export function useDispensing(rx: Prescription, place: Place) {
  const { run, give, readNow, reload, isGone, newsOf, wordsOf, onRefused, onDispensed, leave } = place;
  // Whoever has left it open finds it on coming back: with the follow-up's PIN, should the part have been recorded.
  const [lost, setLost] = useKept<Sent | undefined>(`unanswered dispense ${rx.id}`, undefined);
  const [sheet, setSheet] = useState<SheetName | undefined>(lost && rx.medications.length > 0 ? 'partial' : undefined);
  const [code, setCode] = useState('');
  const [banner, setBanner] = useState<AccessRefusal>();
  const [toldTier, setToldTier] = useState(0);
  // Its PIN is shown nowhere else: who has gone on to the next patient finds it on coming back.
  const [remainder, setRemainder] = useDraft<RemainderPrescription | undefined>(`remainder ${rx.id}`, undefined);
  // The ID check answers late, and must then know whether the pharmacist has given the dispense up meanwhile.
  const held = useRef<{ sent: Sent; obstacle: Obstacle }>(undefined);

  const submit = (sent: Sent, read = readNow) => {
    const { dispense, from, isPack } = sent;
    const { otpCode } = dispense.body;
    const isPart = dispense.kind === 'partial';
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
      ok: (outcome) => newsOf(dispense, outcome),
      word: (failure) =>
        obstacleOf(failure) === 'noAnswer' && !isPack ? needsConnection(rx) : wordsOf(failure, dispense),
      otherwise: (failure) => {
        const isLost = leavesOpen(failure);
        // Nothing was sent: it stands as it was, for whoever presses again.
        if (!isLost && !isRefusal(failure)) return;
        const obstacle = obstacleOf(failure);
        held.current = { sent, obstacle };
        setBanner(bannerOf(failure));
        if (isLost) {
          // Sent again as it was, a part also gives the PIN that came with its answer.
          if (isPart) setSheet('partial');
        } else {
          if (obstacle === 'physicalId') setToldTier(tierOf(failure));
          onRefused(failure, dispense, { show: setSheet, setCode });
        }
      },
      then: (outcome) => {
        setSheet(undefined);
        setCode('');
        onDispensed(outcome);
      },
      refresh: reload,
      leave,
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
    submitPack: () => submit({ dispense: { kind: 'full', body: {} }, from: rx.medications, isPack: true }),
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
