import * as Notifications from 'expo-notifications';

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

const contentOf = ({ request: { identifier, content } }: Notifications.Notification): PushNotification => ({
  id: identifier,
  title: content.title,
  body: content.body,
  data: content.data ?? {},
});

/** The device's push notifications. Any call may fail. */
export const devicePush = {
  getPermission: async () => readPermission(await Notifications.getPermissionsAsync()),
  askPermission: async () => readPermission(await Notifications.requestPermissionsAsync()),
  getToken: async (): Promise<unknown> => (await Notifications.getDevicePushTokenAsync()).data,

  /** While the app is open it shows what arrives by itself: the system only lists it, with sound and badge. */
  presentQuietly: () =>
    Notifications.setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: false,
        shouldShowList: true,
        shouldPlaySound: true,
        shouldSetBadge: true,
      }),
    }),
  createChannel: async ({ id, name, description, vibration, bypassesDoNotDisturb }: PushChannel) => {
    await Notifications.setNotificationChannelAsync(id, {
      name,
      description,
      sound: 'default',
      showBadge: true,
      enableVibrate: true,
      vibrationPattern: vibration,
      bypassDnd: bypassesDoNotDisturb,
      importance: Notifications.AndroidImportance.MAX,
      lockscreenVisibility: Notifications.AndroidNotificationVisibility.PRIVATE,
    });
  },
  /** Takes everything delivered off the screen, and the number off the app's icon. */
  dismissAll: async () => {
    await Notifications.dismissAllNotificationsAsync();
    await Notifications.setBadgeCountAsync(0);
  },

  onReceived: (tell: (notification: PushNotification) => void) => {
    const subscription = Notifications.addNotificationReceivedListener((one) => tell(contentOf(one)));
    return () => subscription.remove();
  },
  onTapped: (tell: (notification: PushNotification) => void) => {
    const subscription = Notifications.addNotificationResponseReceivedListener((response) =>
      tell(contentOf(response.notification)),
    );
    return () => subscription.remove();
  },
  /** The notification whose tap started the app. */
  getLaunchTap: async (): Promise<PushNotification | null> => {
    const response = Notifications.getLastNotificationResponse();
    return response && contentOf(response.notification);
  },
};
