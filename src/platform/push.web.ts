import type * as native from './push';
import { controllable } from './testDevice';

type Tell = (notification: native.PushNotification) => void;

const onReceived = new Set<Tell>();
const onTapped = new Set<Tell>();

/** A browser has no such notifications: what arrives, and what the person allows, is up to the test. */
const controls = controllable('push', {
  permission: { granted: true, canAskAgain: true },
  token: null as string | null,
  launchTap: null as native.PushNotification | null,
  /** Whether the app has begun to listen for taps, a moment after its first screen, or for what arrives, once signed in. */
  isHeard: (act: 'receive' | 'tap') => (act === 'tap' ? onTapped : onReceived).size > 0,
  receive: (notification: native.PushNotification) => onReceived.forEach((tell) => tell(notification)),
  tap: (data: Record<string, unknown>) => onTapped.forEach((tell) => tell({ data })),
});

const follow = (listeners: Set<Tell>) => (tell: Tell) => {
  listeners.add(tell);
  return () => void listeners.delete(tell);
};

export const devicePush: typeof native.devicePush = {
  getPermission: async () => controls.permission,
  askPermission: async () => (controls.permission = { ...controls.permission, granted: true }),
  getToken: async () => controls.token,
  dropToken: async () => {},
  presentQuietly: async () => {},
  createChannel: async () => {},
  dismissAll: async () => {},
  onReceived: follow(onReceived),
  onTapped: follow(onTapped),
  getLaunchTap: async () => controls.launchTap,
};
