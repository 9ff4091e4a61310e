import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { syncQueue } from '@/core/api/syncQueue';

const readMark = (notificationId: Id) => path`/notifications/${notificationId}/read`;

/** How a person wants to be reached. Each setting can be changed alone. */
export interface DeliveryPreferences {
  pushEnabled: boolean;
  emailEnabled: boolean;
  smsEnabled: boolean;
  quietHoursEnabled: boolean;
  quietHoursStart: string;
  quietHoursEnd: string;
}

export const notificationsApi = {
  registerToken: (token: string, platform?: string, bundleId?: string) =>
    apiClient.post('/notifications/token', {
      token,
      platform: platform || undefined,
      bundleId: bundleId || undefined,
    }),
  deleteToken: (token: string) => apiClient.del('/notifications/token', { token }),
  testPush: () => apiClient.post('/notifications/test-push', {}),
  list: (limit?: number) => apiClient.get('/notifications', { limit }),
  unreadCount: () => apiClient.get('/notifications/unread-count'),
  markRead: (notificationId: Id) => apiClient.patch(readMark(notificationId)),
  markAllRead: () => apiClient.patch('/notifications/read-all'),
  preferences: () => apiClient.get('/notifications/preferences'),
  updatePreferences: (preferences: Partial<DeliveryPreferences>) =>
    apiClient.put('/notifications/preferences', preferences),
};

/** Marks a notification read, if need be later: without a connection the mark waits in the offline queue. */
export async function markNotificationReadDurably(notificationId?: Id): Promise<'persisted' | 'queued'> {
  if (!notificationId) throw new Error('Notification ID is required');
  const endpoint = readMark(notificationId);
  const { queued } = await syncQueue.sendOrQueue(
    {
      type: 'notification_read',
      method: 'PATCH',
      endpoint,
      prefix: 'notification-read',
      // One fixed key for each notification, so that a second mark finds the first still waiting.
      idempotencyKey: `notification-read:${notificationId}`,
      label: 'Notification read receipt',
      anyFacility: true,
    },
    ({ limit }) => apiClient.patch(endpoint, undefined, { limit }),
  );
  return queued ? 'queued' : 'persisted';
}
