import { act, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';

import { apiClient } from '@/core/api/client';
import { dismissToast, getToastModalHostState } from '@/ui/toast';

import { accountNamed } from '../server/people';
import { StandIn } from '../server/standIn';
import { servers } from './app';
import { Phone } from './Phone';
import { touch } from './touch';

/** Draws a sheet without the screen that owns it, against a stand-in at which the doctor is signed in. */
export async function showSheet(sheet: ReactElement, server = new StandIn()): Promise<StandIn> {
  const { accessToken } = server.world.openSession(accountNamed('doctor', server.world.accounts));
  servers.add(server);
  jest.useFakeTimers({ now: Date.now() });
  globalThis.fetch = server.fetch as typeof fetch;
  apiClient.configure({ getAccessToken: () => accessToken });
  dismissToast();
  render(sheet, { wrapper: Phone });
  await settle();
  return server;
}

/** The same sheet with other properties. */
export async function redraw(sheet: ReactElement): Promise<void> {
  screen.rerender(sheet);
  await settle();
}

/** Lets searches start and answers arrive. */
export const settle = () => act(() => jest.advanceTimersByTimeAsync(500));

export async function tap(
  name: string | RegExp,
  role: 'button' | 'radio' | 'switch' | 'tab' | 'checkbox' = 'button',
): Promise<void> {
  await touch(await screen.findByRole(role, { name }));
  await settle();
}

/** Of several buttons of one name; the last is an open sheet's. */
export async function tapOneOf(name: string | RegExp, place: number): Promise<void> {
  const [button] = (await screen.findAllByRole('button', { name })).slice(place);
  if (!button) throw new Error(`There is no ${String(name)} at ${place}`);
  await touch(button);
  await settle();
}

/** The toast on show. */
export const said = () => getToastModalHostState().activeToast?.message;

export const bodiesOf = (server: StandIn, route: string) => server.requests(route).map(({ body }) => body);
