import { storedText } from '@/core/base/stored';
import { isInForeground } from '@/platform/foreground';

import { authStore } from './authStore';

/** Whoever was away for longer signs in again: by then somebody else may hold the device. */
const LIMIT_MS = 30 * 60_000;

/** When the app was left, in epoch milliseconds. It outlives the app: ending it is no way round the limit. */
const kept = storedText('quenmara.leftAt');
let leftAt: number | undefined;

let written = Promise.resolve();
const keep = () => (written = written.then(() => kept.set(leftAt === undefined ? null : String(leftAt))));

export function goAway(): void {
  leftAt ??= Date.now();
  void keep();
}

/** Ends the session of who was away for too long. */
export function comeBack(): void {
  if (leftAt === undefined) return;
  const isLong = Date.now() - leftAt > LIMIT_MS;
  leftAt = undefined;
  void keep();
  const { status, logout } = authStore.getState();
  if (isLong && status === 'authenticated') void logout();
}

/** An app that ended in somebody's hands has noted nothing. */
export const readLeftAt = async () => Number(await kept.get()) || undefined;

/** At a start, once it is known who was signed in. */
export function startAgain(left: number | undefined): void {
  leftAt = left;
  if (isInForeground()) comeBack();
}
