import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiClient } from '@/core/api/client';
import { ApiError, getErrorMessage, isRefusal } from '@/core/api/errors';

import { haptic } from './haptic';
import { toast, type ToastOptions } from './toast';

type Told = string | ToastOptions;

export interface ActionWords<Answer> {
  /** What is wrong with the input, if anything: it is said, and nothing is sent. */
  check?: () => string | false | null | undefined;
  /** The toast after success, with a `variant` where the news isn't all good; none when it gives nothing. */
  ok?: Told | ((answer: Answer) => Told | null | undefined);
  /** Said of a failure that has no words of its own. */
  fail?: string;
  /** Own words for single refusals, by the server's code or the status; null says nothing. */
  refusals?: Record<string, string | null | ((failure: ApiError) => string | null)>;
  /** Words every failure in another way; null says nothing. */
  word?: (failure: unknown) => string | null;
  /** Where a failure, or what `check` finds, is told; an error toast unless given. */
  say?: (text: string) => void;
  /** Which outcomes the hand feels. */
  buzz?: 'both' | 'success' | 'none';
  /**
   * Reads again what the write changes, while the button stays busy. Also when its sheet is gone, and after a failure
   * that was no refusal: the write may have arrived, and the person must see that before pressing again.
   */
  refresh?: () => unknown;
  /** What follows success for who is still there, such as closing a sheet: awaited, and the button stays busy. */
  then?: (answer: Answer) => unknown;
  /** What else follows a failure, once it has been told. */
  otherwise?: (failure: unknown) => unknown;
  /** The outcome is told even when the person has left the screen or sheet meanwhile. */
  tellLate?: boolean;
  /** For a screen that serves one patient after another without a `key`: once it is false, nothing is told or follows. */
  isCurrent?: () => boolean;
}

/**
 * Every button that sends something. `run` refuses a second press while the same `key` is under way, tells the outcome,
 * and gives whether it worked and the person is still there. Whoever has left the screen, or moved on to another
 * patient's, hears nothing more of it. With `exclusive`, one action at a time: all others are refused meanwhile.
 */
export function useAction({ exclusive = false } = {}) {
  const [shown, setShown] = useState<readonly string[]>([]);
  // Read before the next draw, so that a double tap meets the first press.
  const running = useRef(new Map<string, object>());
  const isHere = useRef(true);

  const show = () => setShown([...running.current.keys()]);
  // A call that a closed gate held never comes back.
  const releaseHeld = useEffectEvent(() => {
    running.current.clear();
    show();
  });
  useEffect(() => {
    isHere.current = true;
    const stop = apiClient.onGateCleared(() => releaseHeld());
    return () => {
      isHere.current = false;
      stop();
    };
  }, []);

  async function run<Answer>(
    key: string | number,
    send: () => Promise<Answer>,
    words: ActionWords<Answer> = {},
  ): Promise<boolean> {
    const name = String(key);
    if (exclusive ? running.current.size : running.current.has(name)) return false;

    const fault = words.check?.();
    if (fault) {
      (words.say ?? toast.error)(fault);
      return false;
    }
    const press = {};
    running.current.set(name, press);
    show();
    return carryOut(send, words, () => isHere.current).finally(() => {
      if (running.current.get(name) !== press) return;
      running.current.delete(name);
      show();
    });
  }

  /** Whether this action, or without a key any, is under way. */
  const busy = (key?: string | number) => (key === undefined ? shown.length > 0 : shown.includes(String(key)));

  return { run, busy };
}

/** Sends and tells the outcome. Gives whether it worked and the person is still there. */
async function carryOut<Answer>(
  send: () => Promise<Answer>,
  words: ActionWords<Answer>,
  isMounted: () => boolean,
): Promise<boolean> {
  const { ok, say = toast.error, buzz = 'none', refresh, then, otherwise, tellLate = false } = words;
  const { isCurrent = () => true } = words;
  const isHere = () => isMounted() && isCurrent();
  const isTold = () => isHere() || (tellLate && isCurrent());
  let answer: Answer;
  try {
    answer = await send();
  } catch (failure) {
    if (isTold()) {
      if (buzz === 'both') haptic.error();
      const text = wordsOf(failure, words);
      if (text) say(text);
    }
    if (isHere()) otherwise?.(failure);
    if (!isRefusal(failure)) await briefly(refresh);
    return false;
  }
  // The write stands, whatever becomes of the rest: nothing from here on may read like a failure.
  if (isTold()) {
    if (buzz !== 'none') haptic.success();
    const told = typeof ok === 'function' ? ok(answer) : ok;
    if (told) toast.show(typeof told === 'string' ? { message: told, variant: 'success' } : told);
  }
  // A refresh that fails is shown by the list itself.
  await Promise.allSettled([isHere() && then?.(answer), briefly(refresh)]);
  return isHere();
}

const REFRESH_WAIT_MS = 10_000;

/** In a dead spot a read has no end of its own, and must not hold the button. */
function briefly(refresh?: () => unknown): Promise<unknown> | undefined {
  if (!refresh) return undefined;
  return new Promise((done) => {
    const timer = setTimeout(done, REFRESH_WAIT_MS);
    void Promise.allSettled([refresh()])
      .then(done)
      .then(() => clearTimeout(timer));
  });
}

function wordsOf(failure: unknown, { refusals = {}, word, fail }: ActionWords<never>): string | null {
  if (failure instanceof ApiError) {
    const own = [failure.code, failure.status].map(String).find((name) => name in refusals);
    const words = own && refusals[own];
    if (own && words !== undefined) return typeof words === 'function' ? words(failure) : words;
  }
  return word ? word(failure) : getErrorMessage(failure, fail);
}
