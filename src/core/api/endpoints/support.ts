import { apiClient, type Query } from '@/core/api/client';
import { helpCall } from '@/core/api/limits';
import { path, type Id } from '@/core/api/path';
import { signedOut } from '@/core/api/signedOut';
import { fieldsOf, listOf } from '@/core/base/readers';
import { patientsApi } from './patients';

export interface ClinicalEscalation {
  mode: string;
  urgency: string;
  clinicalNote: string;
  notifyPatient: boolean;
  targetDoctorId?: string;
  targetRole?: string;
}

export interface LeadershipTask {
  targetRole: string;
  category: string;
  priority: string;
  subject: string;
  details: string;
  ticketId?: string;
}

export interface SuspensionAppeal {
  identifier: string;
  reason: string;
  channel: string;
  details?: string;
}

/** The platform's support desk. */
export const supportApi = {
  createTicket: (ticket: object) => apiClient.post('/support/tickets', ticket),
  listTickets: (query?: Query) => apiClient.get('/support/tickets', query),
  getTicketById: (ticketId: Id) => apiClient.get(path`/support/tickets/${ticketId}`),
  /** The ticket as it stands in the person's own list, or null. */
  getTicket: async (ticketId: string) => {
    const tickets = listOf(await apiClient.get('/support/tickets'));
    return tickets.find((ticket) => fieldsOf(ticket).ticketId === ticketId) ?? null;
  },
  getStats: () => apiClient.get('/support/tickets/stats'),
  updateTicket: (ticketId: Id, changes: { status?: string }) =>
    apiClient.patch(path`/support/tickets/${ticketId}`, changes),
  replyToTicket: (ticketId: Id, content: string, extra?: { syncWhatsApp?: boolean; syncEmail?: boolean }) =>
    apiClient.post(path`/support/tickets/${ticketId}/messages`, { content, ...extra }),
  getRoutingOptions: (ticketId: Id, facilityId?: string) =>
    apiClient.get(path`/support/tickets/${ticketId}/routing-options`, facilityId ? { facilityId } : undefined),
  forwardToFacility: (ticketId: Id, body: { facilityId: string; note: string; targetUserId?: string }) =>
    apiClient.post(path`/support/tickets/${ticketId}/forward-to-facility`, body),
  escalateClinical: (ticketId: Id, escalation: ClinicalEscalation) =>
    apiClient.post(path`/support/tickets/${ticketId}/escalate-clinical`, escalation, helpCall),
  getEscalationTargets: () => apiClient.get('/support/task-assignments/targets'),
  escalateToLeadership: (task: LeadershipTask) => apiClient.post('/support/task-assignments', task),
  getCsAgents: () => apiClient.get('/support/cs/agents'),

  revokeRemoteAccess: (userId: Id, reason: string) =>
    apiClient.post(path`/it/users/${userId}/revoke-remote-access`, { reason }, { isHarmless: true }),
  linkedFacilities: patientsApi.linkedFacilities,
  /** Sent signed out: a suspended account has no session. */
  submitSuspensionAppeal: (appeal: SuspensionAppeal) => apiClient.post('/support/suspension-appeal', appeal, signedOut),
};
