import { apiClient, type Query } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** Colleagues of one facility, or a request from one facility to another. */
export type ConversationBody =
  | { type: 'team'; participantIds: string[]; facilityId: string }
  | { type: 'inter_facility'; targetFacilityId: string; requestType: string; subject: string };

export const messagingApi = {
  createConversation: (conversation: ConversationBody) => apiClient.post('/messages/conversations', conversation),
  listConversations: (query?: Query) => apiClient.get('/messages/conversations', query),
  getConversation: (id: Id, query?: Query) => apiClient.get(path`/messages/conversations/${id}`, query),
  moderateConversation: (id: Id, decision: { action: string; reason?: string }) =>
    apiClient.post(path`/messages/conversations/${id}/moderate`, decision),
  sendMessage: (id: Id, content: string, attachments?: unknown[]) =>
    apiClient.post(path`/messages/conversations/${id}/messages`, { content, attachments }),
  markRead: (id: Id, messageSequence: number) =>
    apiClient.post(path`/messages/conversations/${id}/read`, { messageSequence }),
  getUnreadCount: () => apiClient.get('/messages/unread'),
  searchMessages: (id: Id, q: string, limit?: number) =>
    apiClient.get(path`/messages/conversations/${id}/search`, { q, limit }),
};

export const staffDirectoryApi = {
  getFacilityStaff: (facilityId: Id, query?: Query) =>
    apiClient.get(path`/staff-directory/facility/${facilityId}/staff`, query),
  getCareNetwork: (query?: Query) => apiClient.get('/staff-directory/care-network', query),
  getRoles: () => apiClient.get('/staff-directory/roles'),
};
