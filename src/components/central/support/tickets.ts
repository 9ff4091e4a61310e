/** Requests that reach support by chat, WhatsApp or email. They hold no health records. */
import { supportApi } from '@/core/api/endpoints/support';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { writerOf } from '@/core/rules/time';
import { dots, labelOf } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

export const SUPPORT_STAFF_ROLES = [
  'super_admin',
  'admin',
  'cto',
  'cmo',
  'platform_pharmacist',
  'support',
  'customer_service',
  'cs_admin',
  'it_admin',
  'central_admin',
  'central_care_desk',
];

export const SUPPORT_WHATSAPP = process.env.EXPO_PUBLIC_SUPPORT_WHATSAPP ?? '';
export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@quenmara.example';

const STATUS_TONES = {
  escalated: 'danger',
  open: 'warning',
  in_progress: 'info',
  resolved: 'success',
  closed: 'success',
} as const;

export const supportTone = (status: string): StatusTone => labelOf(STATUS_TONES, status, 'neutral' as const);

export const formatShortTime = writerOf({ month: 'short', day: 'numeric', hour: '2-digit', minute: '2-digit' });

export type SupportTicket = ReturnType<typeof readSupportTicket>;

export function readSupportTicket(ticket: Loose) {
  const clinical = fieldsOf(ticket.clinicalEscalation);
  const requesterId = wordOf(ticket.requesterId);
  return {
    id: wordOf(ticket.ticketId),
    number: wordOf(ticket.ticketNumber),
    channel: wordOf(ticket.channel, 'chat'),
    status: wordOf(ticket.status),
    subject: wordOf(ticket.subject),
    description: wordOf(ticket.description),
    createdAt: timeOf(ticket.createdAt),
    requesterName: wordOf(ticket.requesterName),
    requesterEmail: wordOf(ticket.requesterEmail),
    requesterPhone: wordOf(ticket.requesterPhone),
    isForwarded: !!wordOf(ticket.routedToFacilityId),
    /** The facility that it most likely concerns. */
    facilityId: wordOf(ticket.routedToFacilityId, ticket.targetFacilityId, ticket.lastContactFacilityId),
    siteName: wordOf(ticket.routedToFacilityName, ticket.targetFacilityName),
    siteCity: wordOf(ticket.targetFacilityCity),
    lastContactName: wordOf(ticket.lastContactFacilityName),
    lastContactSource: wordOf(ticket.lastContactSource, 'visit'),
    supportMode: wordOf(ticket.facilitySupportMode),
    deliveryStatus: wordOf(ticket.lastOutboundDeliveryStatus),
    clinical: isRecord(ticket.clinicalEscalation) && {
      mode: wordOf(clinical.mode),
      isEmergency: clinical.urgency === 'urgent_er_redirect',
      doctorName: wordOf(clinical.targetDoctorName),
      note: wordOf(clinical.clinicalNote),
    },
    messages: rowsOf(ticket.messages, ({ senderId, senderName, senderRole, channel, timestamp, content }) => ({
      heading: dots(wordOf(senderName, senderRole, 'Support'), wordOf(channel), formatShortTime(timestamp)),
      content: wordOf(content),
      senderId: wordOf(senderId),
      isRequesters: !!requesterId && senderId === requesterId,
    })),
  };
}

export const loadSupportQueue = async (status: string): Promise<SupportTicket[]> =>
  rowsOf(await supportApi.listTickets({ status: status === 'all' ? undefined : status, limit: 60 }), readSupportTicket);

export type SupportStats = Awaited<ReturnType<typeof loadSupportStats>>;

export async function loadSupportStats() {
  const { active, open, escalated, resolved } = fieldsOf(await supportApi.getStats());
  return {
    active: figureOf(active),
    open: figureOf(open),
    escalated: figureOf(escalated),
    resolved: figureOf(resolved),
  };
}

/** "Name (more)", or the name alone. */
export const withAside = (name: string, aside: string): string => (aside ? `${name} (${aside})` : name);
