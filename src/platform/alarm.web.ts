import type * as native from './alarm';
import { controllable } from './testDevice';

/** A browser stays still: what would be felt and shown is kept for the test to see. */
export const alarmControls = controllable('alarm', {
  vibrations: [] as number[][],
  scheduled: {} as Record<string, native.LocalNotification & { at: number }>,
});

export const deviceAlarm: typeof native.deviceAlarm = {
  vibrate: (pattern) => void alarmControls.vibrations.push(pattern),
  schedule: async (id, at, notification) => void (alarmControls.scheduled[id] = { ...notification, at }),
  takeBack: async (id) => void delete alarmControls.scheduled[id],
};
