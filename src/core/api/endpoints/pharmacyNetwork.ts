import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { fieldsOf, listOf } from '@/core/base/readers';

/** Messages that the pharmacies of the network send each other. */
export const pharmacyNetworkApi = {
  async listBroadcasts(filters?: Query) {
    const envelope = await apiClient.requestFull('/pharmacy-network/broadcasts', { query: filters });
    const data = listOf(envelope.data);
    const { unreadCount } = envelope;
    return { data, unreadCount: isCount(unreadCount) ? unreadCount : data.filter(isUnread).length };
  },
  createBroadcast: (body: object) => apiClient.post('/pharmacy-network/broadcasts', body),
  async ackBroadcast(id: Id, body: object = {}) {
    const url = path`/pharmacy-network/broadcasts/${id}/ack`;
    const { data, ack = null } = await apiClient.requestFull(url, { method: 'POST', body });
    return { data, ack };
  },
};

const isCount = (value: unknown): value is number => Number.isFinite(value);

function isUnread(broadcast: unknown): boolean {
  const { isRead, myAck } = fieldsOf(broadcast);
  return !isRead && !myAck;
}
