import { useEffect, useId, useRef } from 'react';

import {
  ApiError,
  getErrorMessage,
  hasStatus,
  isAmbiguousApiFailure,
  isRefusal,
  NO_ANSWER_MESSAGE,
} from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';

import { haptic } from '../haptic';
import { type Front, useFront } from '../screens/useFront';
import { useSubjectName } from '../Subject';
import { sheetsOpen, toast, type ToastOptions } from '../toast';
import { audience } from './audience';
import { briefly } from './briefly';
import { Hand, type Once } from './Hand';
import { checkStep, DoneByNow, type Step, Unread } from './step';
import { begin, isUnderWay, useUnderWay } from './underWay';
import { keptFor } from './useKept';

type Told = string | ToastOptions;

export interface ActionWords<Answer> {
  /** What is wrong with the input, if anything: it is said, and nothing is sent. */
  check?: () => string | false | null | undefined;
  /** Said in place of sending while the device is offline; not once a former try may have arrived. */
  offline?: string;
  /** The toast after success, with a `variant` where the news isn't all good; none when it gives nothing. */
  ok?: Told | ((answer: Answer) => Told | null | undefined);
  /** Said of a failure that has no words of its own. */
  fail?: string;
  /** Own words for single refusals, by the server's code or the status; null says nothing. */
  refusals?: Record<string, string | null | ((failure: ApiError) => string | null)>;
  /** Words every failure in another way; null says nothing. */
  word?: (failure: unknown) => string | null;
  /** Where a failure, or what `check` finds, is told; an error toast unless given, or once the person has moved on. */
  say?: (text: string) => void;
  /**
   * What the press goes by, such as a list or a record's version: after a lost answer, a second press is the same write as
   * long as that is the same, for a shift, and a new one once it has changed. Without it, it is the same for two minutes.
   */
  on?: unknown;
  /** For a step on a record that others change, too: from where it may be taken. Takes the place of `on`. */
  step?: Step;
  /** Whom or what it is about, where no `Subject` around the screen says so: late words begin with it. */
  about?: string;
  /** Which outcomes the hand feels. */
  buzz?: 'both' | 'success' | 'none';
  /**
   * Reads again what the write changes, while the button stays busy, but never for long. Also when its sheet is gone;
   * after a failure that leaves the outcome open, and once more when the server can be reached again; and after a refusal
   * that says that the picture on show is old.
   */
  refresh?: () => unknown;
  /** What follows success for who is still there, such as closing a sheet: the button stays busy, but never for long. */
  then?: (answer: Answer) => unknown;
  /** The screen that success opens: only while its own is in front, never over another patient's record. */
  open?: (answer: Answer) => void;
  /** How success leaves the screen: once that is in front again. */
  leave?: (answer: Answer) => void;
  /** What else follows a failure, once it has been told. */
  otherwise?: (failure: unknown) => unknown;
  /** For a screen that serves one patient after another without a `key`: once it is false, nothing follows any more. */
  isCurrent?: () => boolean;
}

interface ActionOptions {
  /** One action at a time: all others are refused meanwhile. */
  exclusive?: boolean;
  /**
   * The thing that is changed, such as `bill 7`: it is busy wherever it is shown, and so closing and reopening its sheet
   * gives no second go. Without it, what is under way is known to this component alone.
   */
  thing?: string;
}

/**
 * Every button that sends something. `run` refuses a second press while the same `key` is under way, tells the outcome,
 * and gives whether it worked and the person is still there. Whoever has moved on hears of it too, with its subject's
 * name, but is led nowhere.
 */
export function useAction({ exclusive = false, thing }: ActionOptions = {}) {
  const own = useId();
  const place = thing ?? own;
  const shown = useUnderWay(place);
  const subject = useSubjectName();
  const front = useFront();
  const isMounted = useRef(true);
  const hands = useRef(new Map<string, Hand>());
  useEffect(() => {
    const held = hands.current;
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      held.forEach((hand) => hand.letGo());
    };
  }, []);

  async function run<Answer>(
    key: string | number,
    send: (once: Once) => Promise<Answer>,
    words: ActionWords<Answer> = {},
  ): Promise<boolean> {
    const name = String(key);
    // Asked before the next draw, so that a double tap meets the first press.
    if (isUnderWay(place, exclusive ? undefined : name)) return false;

    const hand = thing ? keptFor(`${thing} ${name} pressed`, newHand) : (hands.current.get(name) ?? new Hand());
    if (!thing) hands.current.set(name, hand);
    const fault = words.check?.();
    const hindrance = fault || offlineWords(words, hand);
    if (hindrance) {
      (fault && words.say ? words.say : toast.error)(hindrance);
      return false;
    }
    const end = begin(place, name);
    const isHere = () => isMounted.current && (words.isCurrent?.() ?? true);
    const { step } = words;
    const on = step ? step.by : words.on;
    const sendFromHand = async () => {
      if (step) await checkStep(step, hand);
      return hand.send(send, on);
    };
    return carryOut(sendFromHand, { ...words, about: words.about ?? subject }, isHere, front).finally(end);
  }

  /** Whether this action, or without a key any, is under way. */
  const busy = (key?: string | number) => (key === undefined ? shown.length > 0 : shown.includes(String(key)));

  return { run, busy };
}

const newHand = () => new Hand();

const offlineWords = (words: ActionWords<never>, hand: Hand) => {
  if (!words.offline || netStatus.getState().online) return undefined;
  return hand.isOpen ? wordsOf(new ApiError(0, NO_ANSWER_MESSAGE), words) : words.offline;
};

/** Sends and tells the outcome. Gives whether it worked and the person is still there. */
async function carryOut<Answer>(
  send: () => Promise<Answer>,
  words: ActionWords<Answer>,
  isHere: () => boolean,
  front: Front,
): Promise<boolean> {
  const { ok, say, buzz = 'none', refresh, then, open, leave, otherwise } = words;
  const isSamePerson = audience();
  const sheets = sheetsOpen();
  // A sheet that was opened since may be about somebody else.
  const isLooking = () => isHere() && front.isInFront() && sheetsOpen() <= sheets;
  const named = (text: string) =>
    isLooking() || !words.about || text.startsWith(words.about) ? text : `${words.about}: ${text}`;
  let answer: Answer;
  try {
    answer = await send();
  } catch (failure) {
    if (isSamePerson()) {
      if (buzz === 'both') haptic.error();
      // What `otherwise` shows, nobody sees who has moved on.
      const text = wordsOf(failure, words) ?? (otherwise && !isLooking() ? getErrorMessage(failure, words.fail) : null);
      if (text && isHere()) say?.(named(text));
      const tell = failure instanceof DoneByNow ? toast.info : toast.error;
      if (text && !(say && isLooking())) tell(named(text));
    }
    if (isHere()) otherwise?.(failure);
    if (isWorthALook(failure)) await lookAgain(refresh, () => isAmbiguousApiFailure(failure) && isSamePerson());
    return false;
  }
  // The write stands, whatever becomes of the rest: nothing from here on may read like a failure.
  if (isSamePerson()) {
    if (buzz !== 'none') haptic.success();
    const told = typeof ok === 'function' ? ok(answer) : ok;
    const toasted = typeof told === 'string' ? { message: told, variant: 'success' as const } : told;
    if (toasted) toast.show({ ...toasted, message: named(toasted.message) });
  }
  const follow = () => {
    const done = then?.(answer);
    if (open && front.isInFront()) open(answer);
    if (leave) front.onceInFront(() => leave(answer));
    return done;
  };
  // A refresh that fails is shown by the list itself.
  await Promise.all([isHere() && briefly(follow), briefly(refresh)]);
  return isHere();
}

/** It may have been carried out, or a colleague has changed it meanwhile. What could just now not be read can wait. */
const isWorthALook = (failure: unknown) =>
  !(failure instanceof Unread) && (!isRefusal(failure) || hasStatus(failure, 404, 409, 410));

/** A list that could not be read either is read once more when the server answers again. */
async function lookAgain(refresh: (() => unknown) | undefined, isOpen: () => boolean): Promise<void> {
  const since = Date.now();
  await briefly(refresh);
  if (refresh && isOpen()) netStatus.onceReached(since, () => isOpen() && void refresh());
}

function wordsOf(failure: unknown, { refusals = {}, word, fail }: ActionWords<never>): string | null {
  if (failure instanceof ApiError) {
    const own = [failure.code, failure.status].map(String).find((name) => name in refusals);
    const words = own && refusals[own];
    if (own && words !== undefined) return typeof words === 'function' ? words(failure) : words;
  }
  return word ? word(failure) : getErrorMessage(failure, fail);
}
