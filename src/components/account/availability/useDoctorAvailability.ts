import { useEffect, useState } from 'react';
import { create } from 'zustand';

import { doctorSelfApi } from '@/core/api/endpoints/doctors';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf, present } from '@/core/base/readers';
import { authStore, scopeOf } from '@/core/session/authStore';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';

import { sendHeartbeatWithRetry } from './heartbeat';

export interface DoctorAvailabilityState {
  online: boolean;
  /** The server has been asked, whatever came of it. */
  ready: boolean;
  saving: boolean;
  toggle: () => void;
  blocked: boolean;
  /** Why the switch isn't where the doctor left it, or may not be what it says. */
  trouble?: string;
}

/** Without a sign of life the server takes a doctor offline. */
const KEEP_ALIVE_MS = 45_000;

/** Whether the server sends the signed-in doctor new consultations. While it does, the doctor is kept online. */
export function useDoctorAvailability({ blocked = false } = {}): DoctorAvailabilityState {
  const { isOn, trouble } = useSwitch();
  const [ready, setReady] = useState(false);
  const { run, busy } = useAction();
  const online = isOn && !blocked;

  useEffect(() => {
    if (blocked) return turn(false);
    let isHere = true;
    void askServer().then(() => isHere && setReady(true));
    return () => {
      isHere = false;
    };
  }, [blocked]);
  useEffect(() => (online ? keepOnline() : undefined), [online]);

  const toggle = () => {
    if (blocked) return;
    void run('switch', () => change(!isOn), {
      ok: isOn ? 'You are now offline' : 'Online — accepting patients',
      fail: 'Could not update availability',
    });
  };
  return { online, ready, saving: busy(), toggle, blocked, trouble: blocked ? undefined : trouble };
}

/** One for all screens: with one each, a screen left open would put the doctor back online after going offline here. */
const useSwitch = create((): { isOn: boolean; trouble?: string } => ({ isOn: false }));

/** What the server was asked before the switch last moved no longer counts. */
let moves = 0;

function turn(isOn: boolean, trouble?: string): void {
  moves += 1;
  useSwitch.setState({ isOn, trouble });
}

/** Whether the switch has been moved since. */
const watchMoves = () => {
  const begun = moves;
  return () => moves !== begun;
};

authStore.subscribe((now, before) => {
  if (scopeOf(now) !== scopeOf(before)) turn(false);
});

async function askServer(): Promise<void> {
  const isMoved = watchMoves();
  const profile = await doctorSelfApi.profile().catch(() => undefined);
  if (!profile || isMoved()) return;
  const isOn = readSwitch(profile) === true;
  if (isOn !== useSwitch.getState().isOn) turn(isOn);
  if (isOn) void giveSign(doctorSelfApi.setAvailability);
}

function readSwitch(profile: unknown): unknown {
  const { isAcceptingConsultations, isAvailable } = fieldsOf(fieldsOf(profile).availability);
  return present(isAcceptingConsultations, isAvailable);
}

async function change(isOn: boolean): Promise<void> {
  haptic.select();
  turn(isOn);
  const isMoved = watchMoves();
  const sign = openSign;
  try {
    await doctorSelfApi.setAvailability(isOn);
    lastSignAt = Date.now();
  } catch (failure) {
    // By now the switch may be another doctor's.
    if (!isMoved()) {
      turn(!isOn);
      // The server may have taken it all the same.
      void askServer();
    }
    throw failure;
  }
  // Carried out after the "offline", the last sign of life has put the doctor back online.
  if (!isOn) void sign?.then(() => !isMoved() && doctorSelfApi.setAvailability(false).catch(askServer));
}

/** A sign of life that the server may yet carry out; done when it has been answered or given up. */
let openSign: Promise<void> | undefined;

/** Keeps the doctor online, and says so where that can't be done. */
async function giveSign(send: (isOn: true) => Promise<unknown>): Promise<void> {
  const isMoved = watchMoves();
  let reason: unknown;
  const attempt = async () => {
    const sent = send(true);
    const ended = sent.then(ignore, ignore);
    openSign = ended;
    void ended.then(() => openSign === ended && (openSign = undefined));
    await sent.catch((failure: unknown) => {
      reason = failure;
      throw failure;
    });
  };
  const { ok, permanent } = await sendHeartbeatWithRetry(attempt, { isCancelled: isMoved });
  if (isMoved()) return;
  if (ok) lastSignAt = Date.now();
  if (permanent) turn(false, getErrorMessage(reason, 'The server refused to keep you online.'));
  else useSwitch.setState({ trouble: ok ? undefined : UNREACHED });
}

/** When the server last took a sign of life, in epoch milliseconds. */
let lastSignAt = 0;

/**
 * A phone that was left open must not undo what the doctor has switched elsewhere. One that slept or had no network may
 * have been taken offline for that alone: there the doctor's own choice still stands, as it does where the profile can't
 * be read.
 */
async function repeat(): Promise<unknown> {
  const isMoved = watchMoves();
  const wasSilent = Date.now() - lastSignAt > 2 * KEEP_ALIVE_MS;
  const isOff = readSwitch(await doctorSelfApi.profile().catch(ignore)) === false;
  if (isMoved()) return undefined;
  return isOff && !wasSilent ? turn(false, ELSEWHERE) : doctorSelfApi.setAvailability(true);
}

const UNREACHED = 'The server can’t be reached: new consults may not come to you.';
const ELSEWHERE = 'You were taken offline from another device, or by the server.';

const ignore = () => {};

/** Screens that show the switch share one timer. */
let watchers = 0;
let timer: ReturnType<typeof setInterval> | undefined;

function keepOnline(): () => void {
  watchers += 1;
  if (watchers === 1) timer = setInterval(() => void giveSign(repeat), KEEP_ALIVE_MS);
  return () => {
    watchers -= 1;
    if (!watchers) clearInterval(timer);
  };
}
