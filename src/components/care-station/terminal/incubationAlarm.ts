import { useEffect } from 'react';

import { ANDROID_DEFAULT_CHANNEL_ID } from '@/core/session/push';
import { deviceAlarm } from '@/platform/alarm';

import type { Station } from '../station/station';
import { INCUBATION_SECONDS, type Incubation, type RapidTestOrder } from './terminal';

/** When each cassette on the bench is due, by its order: it goes on while nobody looks at the station. */
const due = new Map<string, number>();

export function startIncubation({ orderId, patientName = 'patient' }: RapidTestOrder): Incubation {
  const endsAt = due.get(orderId) ?? Date.now() + INCUBATION_SECONDS * 1000;
  if (endsAt > Date.now()) {
    const words = {
      title: '⏱️ 10-Minute Rapid Test Incubation Complete',
      body: `Incubation timer complete for ${patientName}. Please read and record test results now.`,
      channelId: ANDROID_DEFAULT_CHANNEL_ID,
    };
    deviceAlarm.schedule(orderId, endsAt, words).catch(() => {});
  }
  due.set(orderId, endsAt);
  return { orderId, endsAt, isAnnounced: false, readings: {} };
}

/** It was read, or its patient is gone. */
export function endIncubation(orderId: string): void {
  due.delete(orderId);
  deviceAlarm.takeBack(orderId).catch(() => {});
}

/** Nobody is called to the bench for a cassette that isn't there any more. */
export function useBench({ store }: Station): void {
  useEffect(
    () =>
      store.subscribe(({ incubation }, before) => {
        const former = before.incubation?.orderId;
        if (former && former !== incubation?.orderId) endIncubation(former);
      }),
    [store],
  );
}
