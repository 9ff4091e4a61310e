import type * as Notifications from 'expo-notifications';

export interface PushPermission {
  granted: boolean;
  canAskAgain: boolean;
}

export interface PushNotification {
  /** The device's own name for it. */
  id?: string;
  title?: string | null;
  body?: string | null;
  data: Record<string, unknown>;
}

export interface PushChannel {
  id: string;
  name: string;
  description: string;
  /** Milliseconds of rest and vibration in turn. */
  vibration: number[];
  bypassesDoNotDisturb: boolean;
}

const readPermission = (answer: Notifications.NotificationPermissionsStatus): PushPermission => ({
  granted: answer.granted || answer.status === 'granted',
  canAskAgain: answer.canAskAgain !== false,
});

const contentOf = ({ date, request: { identifier, content } }: Notifications.Notification): PushNotification => ({
  // Android calls all that the server tags alike, such as the messages of one conversation, by that tag.
  id: `${identifier} ${date}`,
  title: content.title,
  body: content.body,
  data: content.data ?? {},
});

/** Loaded with the first use: the first screen needs none of it. */
const load = () => import('expo-notifications');

const follow = (listen: (library: typeof Notifications) => { remove: () => void }) => {
  const listening = load().then(listen);
  return () => void listening.then((subscription) => subscription.remove());
};

/** The device's push notifications. Any call may fail. */
export const devicePush = {
  getPermission: async () => readPermission(await (await load()).getPermissionsAsync()),
  askPermission: async () => readPermission(await (await load()).requestPermissionsAsync()),
  getToken: async (): Promise<unknown> => (await (await load()).getDevicePushTokenAsync()).data,
  /** What is still sent to the former token reaches nobody; the next one that is asked for is new. */
  dropToken: async () => (await load()).unregisterForNotificationsAsync(),

  /**
   * While the app is open it shows what arrives by itself, or nothing while a patient has the device: the system only
   * sounds. On Android what is to be listed pops up as well.
   */
  presentQuietly: async () =>
    (await load()).setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: false,
        shouldShowList: false,
        shouldPlaySound: true,
        shouldSetBadge: false,
      }),
    }),
  createChannel: async ({ id, name, description, vibration, bypassesDoNotDisturb }: PushChannel) => {
    const { setNotificationChannelAsync, AndroidImportance, AndroidNotificationVisibility } = await load();
    await setNotificationChannelAsync(id, {
      name,
      description,
      showBadge: true,
      enableVibrate: true,
      vibrationPattern: vibration,
      bypassDnd: bypassesDoNotDisturb,
      importance: AndroidImportance.MAX,
      lockscreenVisibility: AndroidNotificationVisibility.PRIVATE,
    });
  },
  /** Takes everything delivered off the screen, and the number off the app's icon; nothing that was planned follows. */
  dismissAll: async () => {
    const { cancelAllScheduledNotificationsAsync, dismissAllNotificationsAsync, setBadgeCountAsync } = await load();
    await cancelAllScheduledNotificationsAsync();
    await dismissAllNotificationsAsync();
    await setBadgeCountAsync(0);
  },

  onReceived: (tell: (notification: PushNotification) => void) =>
    follow((library) => library.addNotificationReceivedListener((one) => tell(contentOf(one)))),
  onTapped: (tell: (notification: PushNotification) => void) =>
    follow((library) =>
      library.addNotificationResponseReceivedListener(({ notification }) => tell(contentOf(notification))),
    ),
  /** The notification whose tap started the app. */
  getLaunchTap: async (): Promise<PushNotification | null> => {
    const response = (await load()).getLastNotificationResponse();
    return response && contentOf(response.notification);
  },
};
