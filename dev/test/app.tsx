import type { Href } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { useCareStationStore } from '@/core/api/careStation';
import { useAuthStore } from '@/core/session/authStore';
import { useCareMode } from '@/core/session/careMode';
import { profileStorage, tokenStorage } from '@/core/session/storage';
import { dismissToast } from '@/ui/toast';

import { StandIn } from '../server/standIn';

interface Options {
  /** The role of the stand-in's account that is signed in; nobody unless given. */
  as?: string;
  /** One that was told its answers beforehand. */
  server?: StandIn;
}

/**
 * Opens the whole app at an address, against a stand-in server of its own. Time is faked: `findBy...` lets it run on,
 * `jest.advanceTimersByTime` within `act` moves it by hand.
 *
 *     const server = await openApp('/profile', { as: 'nurse' });
 *     fireEvent.press(await screen.findByRole('button', { name: 'Save' }));
 *     expect(server.requests('PATCH /profile')).toHaveLength(1);
 */
export async function openApp(at: Href, { as, server = new StandIn() }: Options = {}): Promise<StandIn> {
  globalThis.fetch = server.fetch as typeof fetch;
  useAuthStore.setState(useAuthStore.getInitialState(), true);
  useCareStationStore.setState(useCareStationStore.getInitialState(), true);
  useCareMode.setState(useCareMode.getInitialState(), true);
  dismissToast();
  if (as) {
    const account = server.world.accounts.find(({ user }) => user.role === as);
    if (!account) throw new Error(`The stand-in has no ${as}`);
    const { accessToken, refreshToken } = server.world.openSession(account);
    await tokenStorage.setTokens(accessToken, refreshToken);
    await profileStorage.set(account.user);
  }
  app = renderRouter('src/routes', { initialUrl: String(at) });
  return server;
}

let app: ReturnType<typeof renderRouter> | undefined;

/** The address of the screen on show, without the groups of its route. */
export const address = () => app?.getPathnameWithParams();
