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
  /**
   * Has the system notify at a time in epoch milliseconds: the app's own timers sleep with the device. Under an id there is
   * one. Without a channel it would land among the system's "miscellaneous".
   */
  schedule: async (id: string, at: number, { title, body, channelId }: LocalNotification): Promise<void> => {
    const { scheduleNotificationAsync, SchedulableTriggerInputTypes } = await import('expo-notifications');
    const trigger = { type: SchedulableTriggerInputTypes.DATE, date: at, channelId } as const;
    await scheduleNotificationAsync({ identifier: id, content: { title, body }, trigger });
  },
  takeBack: async (id: string): Promise<void> => {
    const { cancelScheduledNotificationAsync } = await import('expo-notifications');
    await cancelScheduledNotificationAsync(id);
  },
};
