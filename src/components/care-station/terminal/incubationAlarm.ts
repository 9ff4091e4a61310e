import { useEffect } from 'react';

import { fieldsOf } from '@/core/base/readers';
import { storedRecord } from '@/core/base/stored';
import { ANDROID_DEFAULT_CHANNEL_ID } from '@/core/session/push';
import { deviceAlarm } from '@/platform/alarm';

import type { Station } from '../station/station';
import { INCUBATION_SECONDS, type Incubation, type RapidTestOrder } from './terminal';

/** When each cassette on the bench is due, by its order: it goes on while nobody looks at the station. */
let due: Record<string, number> = {};

/** The system ends an app that sleeps: begun anew, the ten minutes would have the cassette read too late. */
const kept = storedRecord('quenmara.incubations', (stored) =>
  Object.fromEntries(Object.entries(fieldsOf(stored)).map(([orderId, endsAt]) => [orderId, Number(endsAt)])),
);
const setDue = (changed: typeof due) => {
  due = changed;
  void kept.set(due);
};

export function startIncubation({ orderId, patientName = 'patient' }: RapidTestOrder): Incubation {
  const endsAt = due[orderId] ?? Date.now() + INCUBATION_SECONDS * 1000;
  if (endsAt > Date.now()) {
    const words = {
      title: '⏱️ 10-Minute Rapid Test Incubation Complete',
      body: `Incubation timer complete for ${patientName}. Please read and record test results now.`,
      channelId: ANDROID_DEFAULT_CHANNEL_ID,
    };
    deviceAlarm.schedule(orderId, endsAt, words).catch(() => {});
  }
  setDue({ ...due, [orderId]: endsAt });
  return { orderId, endsAt, isAnnounced: false, readings: {} };
}

/** It was read, or its patient is gone. */
export function endIncubation(orderId: string): void {
  const { [orderId]: _, ...others } = due;
  setDue(others);
  deviceAlarm.takeBack(orderId).catch(() => {});
}

export function useBench({ store }: Station): void {
  useEffect(() => {
    void kept.get().then((before) => (due = { ...before, ...due }));
  }, []);
  // Nobody is called to the bench for a cassette that isn't there any more.
  useEffect(
    () =>
      store.subscribe(({ incubation }, before) => {
        const former = before.incubation?.orderId;
        if (former && former !== incubation?.orderId) endIncubation(former);
      }),
    [store],
  );
}
