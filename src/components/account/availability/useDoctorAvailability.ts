import { useEffect, useState } from 'react';
import { create } from 'zustand';

import { doctorSelfApi } from '@/core/api/endpoints/doctors';
import { fieldsOf, present } from '@/core/base/readers';
import { authStore, scopeOf } from '@/core/session/authStore';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/useAction';

import { sendHeartbeatWithRetry } from './heartbeat';

export interface DoctorAvailabilityState {
  online: boolean;
  /** The server has been asked, whatever came of it. */
  ready: boolean;
  saving: boolean;
  toggle: () => void;
  blocked: boolean;
}

/** Without a sign of life the server takes a doctor offline. */
const KEEP_ALIVE_MS = 45_000;

/** Whether the server sends the signed-in doctor new consultations. While it does, the doctor is kept online. */
export function useDoctorAvailability({ blocked = false } = {}): DoctorAvailabilityState {
  const isOn = useSwitch((state) => state.isOn);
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
  return { online, ready, saving: busy(), toggle, blocked };
}

/** One for all screens: with one each, a screen left open would put the doctor back online after going offline here. */
const useSwitch = create(() => ({ isOn: false }));

/** What the server was asked before the switch last moved no longer counts. */
let moves = 0;

function turn(isOn: boolean): void {
  moves += 1;
  useSwitch.setState({ isOn });
}

authStore.subscribe((now, before) => {
  if (scopeOf(now) !== scopeOf(before)) turn(false);
});

async function askServer(): Promise<void> {
  const begun = moves;
  const profile = await doctorSelfApi.profile().catch(() => undefined);
  if (!profile || moves !== begun) return;
  const { isAcceptingConsultations, isAvailable } = fieldsOf(fieldsOf(profile).availability);
  turn(present(isAcceptingConsultations, isAvailable) === true);
  if (useSwitch.getState().isOn) assertOnline();
}

async function change(isOn: boolean): Promise<void> {
  haptic.select();
  turn(isOn);
  const begun = moves;
  try {
    await doctorSelfApi.setAvailability(isOn);
  } catch (failure) {
    // By now the switch may be another doctor's.
    if (moves === begun) {
      turn(!isOn);
      // The server may have taken it all the same.
      void askServer();
    }
    throw failure;
  }
}

const assertOnline = () =>
  void sendHeartbeatWithRetry(() => doctorSelfApi.setAvailability(true), {
    isCancelled: () => !useSwitch.getState().isOn,
  });

/** Screens that show the switch share one timer. */
let watchers = 0;
let timer: ReturnType<typeof setInterval> | undefined;

function keepOnline(): () => void {
  watchers += 1;
  if (watchers === 1) timer = setInterval(assertOnline, KEEP_ALIVE_MS);
  return () => {
    watchers -= 1;
    if (!watchers) clearInterval(timer);
  };
}
