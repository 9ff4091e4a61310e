import { getLastNotificationResponse, type NotificationResponse } from 'expo-notifications';

import { devicePush } from './push';

jest.mock('expo-notifications', () => ({ getLastNotificationResponse: jest.fn() }));

test('two notifications of a conversation are two, though the server tags them alike', async () => {
  const idOf = async (date: number) => {
    const notification = { date, request: { identifier: 'chat-1', content: {} } };
    jest.mocked(getLastNotificationResponse).mockReturnValue({ notification } as NotificationResponse);
    return (await devicePush.getLaunchTap())?.id;
  };
  expect(await idOf(1)).toBe(await idOf(1));
  expect(await idOf(2)).not.toBe(await idOf(1));
});
