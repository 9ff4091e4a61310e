import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';
import { listOf, text } from '@/core/base/readers';
import type { CentralCoverSetting } from '@/core/rules/central/centralCover';

export interface CentralTicketUpdate {
  /** "me" takes the ticket, null releases it. */
  assignedTo?: 'me' | null;
  status?: string;
  note?: string;
}

/** Whether the central site's doctors may serve a site's patients. */
export const centralCoverApi = {
  get: (facilityId: Id) => apiClient.get<CentralCoverSetting>(path`/facility-hours/${facilityId}/quenmara-central`),
  set: (facilityId: Id, change: { enabled: true } | { enabled: false; reason: string }) =>
    apiClient.put(path`/facility-hours/${facilityId}/quenmara-central`, change),
};

/** The central site's own work: its queue of patients, its staff, its care desk. */
export const centralApi = {
  overview: () => apiClient.get('/central/overview'),
  staff: () => apiClient.get('/central/staff'),

  queue: ({ limit }: { limit?: number } = {}) => apiClient.get('/central/queue', { limit }),
  assignQueue: (queueId: string, doctorId: string) =>
    apiClient.post('/central/queue/assign', { queueId, doctorId }, { isHarmless: true }),
  autoAssignQueue: () => apiClient.post('/central/queue/auto-assign', {}),
  releaseQueue: (queueId: string, reason?: string) =>
    apiClient.post('/central/queue/release', { queueId, reason }, { isHarmless: true }),
  requeueQueue: (queueId: string, position: 'front' | 'back' = 'front') =>
    apiClient.post('/central/queue/requeue', { queueId, position }),

  /** One page; `nextCursor` asks for the next, null when there is none. */
  tickets: async ({ status, limit, cursor }: { status?: string; limit?: number; cursor?: string | null } = {}) => {
    const page = await apiClient.requestFull('/central/tickets', { query: { status, limit, cursor } });
    return { items: listOf(page.data), nextCursor: text(page.nextCursor) ?? null };
  },
  updateTicket: (ticketId: Id, change: CentralTicketUpdate) =>
    apiClient.patch(path`/central/tickets/${ticketId}`, change, { isHarmless: !change.note }),
};
