import { act, fireEvent, screen } from '@testing-library/react-native';
import { type Href, router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { useCareStationStore } from '@/core/api/careStation';
import { apiClient } from '@/core/api/client';
import { useAuthStore } from '@/core/session/authStore';
import { useCareMode } from '@/core/session/careMode';
import { unlockKiosk } from '@/core/session/kioskLock';
import { profileStorage, tokenStorage } from '@/core/session/storage';
import { useAwake, wake } from '@/core/session/wake';
import { redirectSystemPath } from '@/routes/+native-intent';
import { dismissToast } from '@/ui/toast';

import { accountNamed } from '../server/people';
import { StandIn } from '../server/standIn';
import { touch } from './touch';

interface Options {
  /** The stand-in's account that is signed in, as `accountNamed` takes it; nobody unless given. */
  as?: string;
  /** One that was told its answers beforehand. */
  server?: StandIn;
}

/**
 * Opens the whole app by a link, against a stand-in server of its own. Time is faked: `findBy...` lets it run on,
 * `jest.advanceTimersByTime` within `act` moves it by hand.
 *
 *     const server = await openScreen('/profile/security', { as: 'nurse' });
 *     await press('Save');
 *     expect(server.requests('PATCH /profile')).toHaveLength(1);
 */
export async function openApp(at: Href, options: Options = {}): Promise<StandIn> {
  const server = await prepareDevice(options);
  app = renderRouter('src/routes', { initialUrl: String(at) });
  // Nobody can do anything before it is known who uses the device.
  await act(wake);
  return server;
}

/** A device on which the app has yet to start. */
export async function prepareDevice({ as, server = new StandIn() }: Options): Promise<StandIn> {
  servers.add(server);
  globalThis.fetch = server.fetch as typeof fetch;
  useAwake.setState(useAwake.getInitialState(), true);
  useAuthStore.setState(useAuthStore.getInitialState(), true);
  // What was typed in another test is gone once its person isn't the last one any more.
  useAuthStore.setState({ user: { userId: 'somebody else' } });
  useAuthStore.setState({ user: null });
  useCareStationStore.setState(useCareStationStore.getInitialState(), true);
  useCareMode.setState(useCareMode.getInitialState(), true);
  unlockKiosk();
  dismissToast();
  apiClient.clearContractGate();
  apiClient.clearMfaGate();
  // What another test left unanswered keeps nothing busy.
  apiClient.notifyGateCleared();
  await tokenStorage.clear();
  if (as) {
    const account = accountNamed(as, server.world.accounts);
    const { accessToken, refreshToken } = server.world.openSession(account);
    await tokenStorage.setTokens(accessToken, refreshToken);
    await profileStorage.set(account.user);
  }
  return server;
}

/**
 * For the many screens that no link from outside leads to: opens one from the first screen of work. For a second person in
 * the same test, `screen.unmount()` comes first, and `server` goes along.
 */
export async function openScreen(at: Href, options: Options & { as: string }): Promise<StandIn> {
  const server = await openApp('/', options);
  await screen.findAllByRole('tab');
  await act(async () => router.push(at));
  return server;
}

/** Those of this test: a request that one of them had no answer to fails it. */
export const servers = new Set<StandIn>();
afterEach(() => {
  const faults = [...servers].flatMap((server) => server.faults);
  servers.clear();
  expect(faults).toEqual([]);
});

let app: ReturnType<typeof renderRouter> | undefined;

/** The address of the screen on show, without the groups of its route. */
export const address = () => app?.getPathnameWithParams();

/** Where a link from outside would lead just now; nowhere when it is empty. */
export const targetOfLink = (path: string) => redirectSystemPath({ path });

/** Where the app starts when a link, or its icon, opens it. */
export const startPlace = (path: string) => redirectSystemPath({ path, initial: true });

/** Presses a button, once it is there, and lets its work begin. */
export async function press(name: string | RegExp): Promise<void> {
  await touch(await screen.findByRole('button', { name }));
}

/** Lets that much time go by, with all that it sets off. */
export const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));

/** Opens another screen above the one on show for a moment. */
export async function lookAwayAndBack(): Promise<void> {
  await act(async () => router.push('/notifications'));
  await pass(5);
  await act(async () => router.back());
  await pass(5);
}

export const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/** What a field holds. */
export const valueOf = (label: string): unknown => screen.getByLabelText(label).props.value;
