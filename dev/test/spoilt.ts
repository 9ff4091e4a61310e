import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { clearReadCache } from '@/core/data/readCache';
import { useAuthStore } from '@/core/session/authStore';
import { useCareMode } from '@/core/session/careMode';

import type { Response } from '../server/api';
import { StandIn } from '../server/standIn';
import { prepareDevice } from './app';
import { type Place, routeOf } from './places';
import { otherTabs, take } from './steps';

/** What becomes of the answer to a read. */
export type Spoil = (answer: Response) => Response | Promise<never>;

/** These say who is there and which screens they have: they stay sound. */
const SESSION = /\/(auth\/me|me\/care-capabilities|health)$/;

/** A way through the app, and the step from which its reads are spoilt: 0 is the opening of the screen. */
export interface Trial extends Place {
  from?: number;
}

/** A screen with its tabs is one trial. A view behind it is one for each step that reads something of its own. */
export async function trialsOf(place: Place): Promise<Trial[]> {
  const { steps } = place;
  if (!steps) return [place];
  const { reading, stepsTaken } = await walk(place, (answer) => answer);
  expect(steps.slice(stepsTaken)).toEqual([]);
  return [...reading].filter((from) => from > 0).map((from) => ({ ...place, steps: steps.slice(0, from), from }));
}

/** All that can be seen or heard on the way, piece by piece, as far as the spoilt reads let it go on. */
export const wordsAt = async (trial: Trial, spoil: Spoil): Promise<string[]> => (await walk(trial, spoil)).words;

async function walk({ as, at, steps, from = 0 }: Trial, spoil: Spoil) {
  const server = new StandIn();
  const respond = server.respond.bind(server);
  const firstReadAt = new Map<string, number>();
  let step = 0;
  server.respond = async (request) => {
    const { method, url } = request;
    const isRead = method === 'GET' && !SESSION.test(url);
    if (isRead && !firstReadAt.has(url)) firstReadAt.set(url, step);
    const answer = await respond(request);
    return answer && isRead && step >= from ? spoil(answer) : answer;
  };
  await prepareDevice({ as, server });
  await useAuthStore.getState().hydrate();
  await useCareMode.getState().fetch();
  // The route by itself: the whole app around it would take ten times as long.
  const route = routeOf(at);
  const { default: Route } = await import(`../../src/routes/${route}`);
  renderRouter({ [route]: Route }, { initialUrl: at });

  const words = await settledWords();
  for (const next of steps ?? otherTabs()) {
    step += 1;
    if (!(await act(async () => take(next)))) {
      step -= 1;
      if (steps) break;
    }
    words.push(...(await settledWords()));
  }
  screen.unmount();
  await clearReadCache();
  jest.clearAllTimers();
  jest.clearAllMocks();
  return { words, stepsTaken: step, reading: new Set(firstReadAt.values()) };
}

/** How a screen without a word is told. */
const BLANK = '(blank)';

async function settledWords(): Promise<string[]> {
  for (const ms of [0, 300, 700]) await act(() => jest.advanceTimersByTimeAsync(ms));
  const words = wordsOf(screen.toJSON());
  return words.length ? words : [BLANK];
}

/** The same answer with other data in it. */
export const withData =
  (change: (data: unknown) => unknown): Spoil =>
  (answer) => ({
    ...answer,
    status: 200,
    body: JSON.stringify({ success: true, data: change(JSON.parse(String(answer.body)).data) }),
  });

const RUBBISH = /undefined|NaN|\[object Object\]|Invalid Date/;

/** What is wrong with a screen that shows these words. */
export const faultsOf = (words: string[]): string[] => words.filter((word) => word === BLANK || RUBBISH.test(word));

type Drawn = ReturnType<typeof screen.toJSON> | string;

export function wordsOf(drawn: Drawn): string[] {
  if (!drawn) return [];
  if (typeof drawn === 'string') return [drawn];
  if (Array.isArray(drawn)) return drawn.flatMap(wordsOf);
  const { accessibilityLabel, value } = drawn.props;
  const own = [accessibilityLabel, drawn.props['aria-label'], value].filter((one) => typeof one === 'string');
  return [...own, ...(drawn.children ?? []).flatMap(wordsOf)];
}
