import { secureStorage } from '@/platform/secureStorage';

import { useAuthStore } from './authStore';
import { comeBack, goAway, readLeftAt, startAgain } from './idle';
import { isExitPin, isKioskLocked, lockKiosk, readKioskLock, restoreKioskLock, unlockKiosk } from './kioskLock';
import { preferenceStorage, tokenStorage } from './storage';
import { chooseTheme, useAwake, wake } from './wake';

const MINUTE = 60_000;
const status = () => useAuthStore.getState().status;
const settle = () => jest.advanceTimersByTimeAsync(0);

beforeEach(() => {
  jest.useFakeTimers();
  globalThis.fetch = jest.fn(async () => new Response('{}'));
  useAuthStore.setState({ status: 'authenticated', user: { userId: 'u1' }, accessToken: 'a', hydrated: true });
});

test.each([
  ['left', 29, 'authenticated'],
  ['left', 31, 'unauthenticated'],
  ['left and came back to', 31, 'authenticated'],
])('who %s an app that ended, and starts it after %i minutes, is %s', async (how, minutes, expected) => {
  goAway();
  if (how !== 'left') comeBack();
  await settle();
  jest.setSystemTime(Date.now() + minutes * MINUTE);
  startAgain(await readLeftAt());
  expect(status()).toBe(expected);
  await settle();
  expect(localStorage.getItem('quenmara.leftAt')).toBeNull();
});

test('who opens an app again whose script was kept, half an hour later, signs in again', async () => {
  useAwake.setState({ isAwake: true });
  goAway();
  jest.setSystemTime(Date.now() + 31 * MINUTE);
  await wake();
  expect(status()).toBe('unauthenticated');
});

test('the first drawing has the colours that were chosen', async () => {
  useAwake.setState(useAwake.getInitialState(), true);
  await preferenceStorage.setThemePreference('dark');
  const shown: unknown[] = [];
  const stop = useAwake.subscribe(({ isAwake, theme }) => isAwake && shown.push(theme));
  await wake();
  stop();
  expect(shown).toEqual(['dark']);

  // The app is opened again without a new start.
  chooseTheme('light');
  await wake();
  expect(useAwake.getState().theme).toBe('light');
});

describe('a phone that was left to patients', () => {
  const KEY = 'quenmara.kioskLock';
  /** The app ends, and what it remembers is gone; the device keeps what it has kept, or has lost that, too. */
  const restart = async ({ isLost = false } = {}) => {
    await settle();
    const lock = await secureStorage.get(KEY);
    const mark = localStorage.getItem('quenmara.kioskLocked');
    unlockKiosk();
    await settle();
    if (lock && !isLost) await secureStorage.set(KEY, lock);
    if (mark) localStorage.setItem('quenmara.kioskLocked', mark);
    restoreKioskLock(await readKioskLock());
    return lock;
  };

  test('is still theirs after a restart, and opens with its PIN, of which it keeps no trace', async () => {
    lockKiosk('739154');
    lockKiosk();
    expect(await restart()).not.toContain('739154');
    expect([isKioskLocked(), isExitPin('739153'), isExitPin('739154')]).toEqual([true, false, true]);
    unlockKiosk();
    await restart();
    expect(isKioskLocked()).toBe(false);
  });

  test('is signed out where the lock was lost', async () => {
    lockKiosk('739154');
    await restart({ isLost: true });
    expect(status()).toBe('unauthenticated');
  });
});

test.each([
  ['a phone that was left to patients', 'quenmara.kioskLock', '{}'],
  ['a care station', 'quenmara.careStation.registration', '{"token":"t1","station":{"id":"s1"}}'],
])('on a slow device %s shows nobody what is for staff', async (_, key, kept) => {
  useAwake.setState(useAwake.getInitialState(), true);
  useAuthStore.setState(useAuthStore.getInitialState(), true);
  await tokenStorage.setTokens('a', 'r');
  await secureStorage.set(key, kept);
  const read = secureStorage.get;
  const slow = jest.spyOn(secureStorage, 'get').mockImplementation(async (asked) => {
    if (asked === key) await new Promise((done) => setTimeout(done, 9_000));
    return read(asked);
  });
  void wake();
  await jest.advanceTimersByTimeAsync(7_000);
  expect([useAwake.getState().isAwake, status()]).toEqual([true, 'idle']);
  await jest.advanceTimersByTimeAsync(3_000);
  expect([status(), isKioskLocked()]).toEqual(['authenticated', true]);
  slow.mockRestore();
  await secureStorage.remove(key);
});
