import type * as native from './alarm';
import { controllable } from './testDevice';

/** A browser stays still: what would have been felt and shown is kept for the test to see. */
export const alarmControls = controllable('alarm', {
  vibrations: [] as number[][],
  notifications: [] as native.LocalNotification[],
});

export const deviceAlarm: typeof native.deviceAlarm = {
  vibrate: (pattern) => void alarmControls.vibrations.push(pattern),
  notify: async (notification) => void alarmControls.notifications.push(notification),
};
