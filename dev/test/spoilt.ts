import { act, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { clearReadCache } from '@/core/data/readCache';
import { useAuthStore } from '@/core/session/authStore';

import type { Response } from '../server/api';
import { StandIn } from '../server/standIn';
import { prepareDevice } from './app';
import { routeOf } from './places';

/** What becomes of the answer to a read. */
export type Spoil = (answer: Response) => Response | Promise<never>;

/** These say who is there and which screens they have: they stay sound. */
const SESSION = /\/(auth\/me|me\/care-capabilities|health)$/;

/** Opens a screen with every read spoilt, and gives all that can then be seen or heard, piece by piece. */
export async function wordsAt({ as, at }: { as: string; at: string }, spoil: Spoil): Promise<string[]> {
  const server = new StandIn();
  const respond = server.respond.bind(server);
  server.respond = async (request) => {
    const answer = await respond(request);
    return answer && request.method === 'GET' && !SESSION.test(request.url) ? spoil(answer) : answer;
  };
  await prepareDevice({ as, server });
  await useAuthStore.getState().hydrate();
  // The route by itself: the whole app around it would take ten times as long.
  const route = routeOf(at);
  const { default: Route } = await import(`../../src/routes/${route}`);
  renderRouter({ [route]: Route }, { initialUrl: at });
  for (const ms of [0, 300, 700]) await act(() => jest.advanceTimersByTimeAsync(ms));
  const words = wordsOf(screen.toJSON());
  screen.unmount();
  await clearReadCache();
  jest.clearAllTimers();
  jest.clearAllMocks();
  return words;
}

/** The same answer with other data in it. */
export const withData =
  (change: (data: unknown) => unknown): Spoil =>
  (answer) => ({
    ...answer,
    status: 200,
    body: JSON.stringify({ success: true, data: change(JSON.parse(answer.body).data) }),
  });

const RUBBISH = /undefined|NaN|\[object Object\]|Invalid Date/;

/** What is wrong with a screen that shows these words. */
export function faultsOf(words: string[]): string[] {
  return words.length ? words.filter((word) => RUBBISH.test(word)) : ['it is blank'];
}

type Drawn = ReturnType<typeof screen.toJSON> | string;

export function wordsOf(drawn: Drawn): string[] {
  if (!drawn) return [];
  if (typeof drawn === 'string') return [drawn];
  if (Array.isArray(drawn)) return drawn.flatMap(wordsOf);
  const { accessibilityLabel, value } = drawn.props;
  const own = [accessibilityLabel, drawn.props['aria-label'], value].filter((one) => typeof one === 'string');
  return [...own, ...(drawn.children ?? []).flatMap(wordsOf)];
}
