import { Vibration } from 'react-native';

export interface LocalNotification {
  title: string;
  body: string;
  channelId: string;
}

/** Calls for somebody who has put the device down. */
export const deviceAlarm = {
  /** Milliseconds of rest and vibration in turn. */
  vibrate: (pattern: number[]): void => Vibration.vibrate(pattern),
  /** At once. Without a channel it would land among the system's "miscellaneous". */
  notify: async ({ title, body, channelId }: LocalNotification): Promise<void> => {
    const { scheduleNotificationAsync } = await import('expo-notifications');
    await scheduleNotificationAsync({ content: { title, body }, trigger: { channelId } });
  },
};
