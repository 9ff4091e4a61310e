import { syncQueue } from '@/core/api/syncQueue';
import { markNotificationReadDurably } from './notifications';

const waiting = () => syncQueue.getState().actions.map(({ endpoint, idempotencyKey }) => [endpoint, idempotencyKey]);
const answer = (status: number) => {
  globalThis.fetch = async () => (status ? new Response('{}', { status }) : Promise.reject(new Error('offline')));
};

beforeEach(async () => {
  await syncQueue.setOwner('ada');
  syncQueue.setOnline(false);
});
afterEach(() => syncQueue.clear());

test.each([0, 408, 429, 503])('a mark that met %s waits in the queue, once', async (status) => {
  answer(status);
  expect(await markNotificationReadDurably('n/1')).toBe('queued');
  expect(await markNotificationReadDurably('n/1')).toBe('queued');
  expect(waiting()).toEqual([['/notifications/n%2F1/read', 'notification-read:n/1']]);
});

test('a mark that arrived or was refused does not', async () => {
  answer(200);
  expect(await markNotificationReadDurably('n-1')).toBe('persisted');
  answer(404);
  await expect(markNotificationReadDurably('n-1')).rejects.toMatchObject({ status: 404 });
  await expect(markNotificationReadDurably('')).rejects.toThrow('Notification ID is required');
  expect(waiting()).toEqual([]);
});
