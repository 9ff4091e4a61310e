import { pharmacyNetworkApi } from './pharmacyNetwork';

const answerWith = (envelope: object) => {
  globalThis.fetch = async () => new Response(JSON.stringify({ success: true, ...envelope }));
};
const broadcasts = [{ id: 1 }, { id: 2, isRead: true }, { id: 3, myAck: { at: 'noon' } }];

test.each<[envelope: object, unread: number]>([
  [{ data: broadcasts, unreadCount: 0 }, 0],
  [{ data: broadcasts, unreadCount: 'many' }, 1],
  [{ data: { broadcasts } }, 0],
])('of %j %d are unread', async (envelope, unreadCount) => {
  answerWith(envelope);
  expect(await pharmacyNetworkApi.listBroadcasts()).toMatchObject({ unreadCount });
});

test('an acknowledgement stands beside the data', async () => {
  answerWith({ data: broadcasts[0], ack: { at: 'noon' } });
  expect(await pharmacyNetworkApi.ackBroadcast(1)).toEqual({ data: { id: 1 }, ack: { at: 'noon' } });
  answerWith({ data: broadcasts[0] });
  expect(await pharmacyNetworkApi.ackBroadcast(1)).toEqual({ data: { id: 1 }, ack: null });
});
