import { fieldsOf, listOf } from '@/core/base/readers';
import { countOf, timeOf, wordOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr, titleCase } from '@/core/rules/words';

/** A team chat or a request between facilities, as one of its members sees it. */
export interface StaffConversation {
  id: string;
  type?: string;
  isRequest: boolean;
  /** The other party of a team chat. */
  colleague: { id?: string; name: string; role: string };
  facilityId?: string;
  unread: number;
  lastMessage?: string;
  lastMessageAt?: number;
  /** The latest message's number, while the viewer hasn't read up to it. */
  unreadUpTo?: number;
  subject?: string;
  category: string;
  senderFacilityId?: string;
  targetFacilityId?: string;
  moderationStatus?: string;
}

export function readConversation(answer: unknown, viewerId = ''): StaffConversation {
  const row = fieldsOf(answer);
  const colleagueId = listOf(row.participants)
    .map((id) => firstStr(id))
    .find((id) => id && id !== viewerId);
  const colleague = fieldsOf(fieldsOf(row.participantDetails)[colleagueId ?? ''] ?? { role: 'Staff' });
  const own = (counts: unknown) => finiteNumber(fieldsOf(counts)[viewerId]) ?? 0;
  const latest = countOf(row.messageSequence);
  return {
    id: wordOf(row.conversationId),
    type: firstStr(row.type),
    isRequest: row.type === 'inter_facility',
    colleague: {
      id: colleagueId,
      name: firstStr(colleague.name) ?? 'Colleague',
      role: titleCase(colleague.role) || 'Staff Member',
    },
    facilityId: firstStr(row.facilityId),
    unread: own(row.unreadCount),
    lastMessage: firstStr(row.lastMessage),
    lastMessageAt: timeOf(row.lastMessageAt),
    unreadUpTo: latest > own(row.readSequences) ? latest : undefined,
    subject: firstStr(row.subject),
    category: titleCase(row.requestType) || 'General',
    senderFacilityId: firstStr(row.senderFacilityId),
    targetFacilityId: firstStr(row.targetFacilityId),
    moderationStatus: firstStr(row.moderationStatus),
  };
}

export const titleOf = ({ isRequest, subject, colleague }: StaffConversation): string =>
  isRequest ? (subject ?? 'Cross-Facility Request') : colleague.name;

/** What is typed into a conversation is kept under this. */
export const composerOf = (id: string) => `staff chat ${id}`;

export const directionOf = ({ senderFacilityId, targetFacilityId }: StaffConversation): string =>
  `${senderFacilityId ?? 'Origin'} ➔ ${targetFacilityId ?? 'Target'}`;

export const conversationHref = (id: string) => `/messages/${encodeURIComponent(id)}` as const;

export interface StaffMessage {
  id: string;
  content?: string;
  isOwn: boolean;
  senderName?: string;
  createdAt?: number;
  isReadByOthers: boolean;
}

export function readMessage(answer: unknown, place: number, viewerId = ''): StaffMessage {
  const row = fieldsOf(answer);
  return {
    id: firstStr(row.messageId) ?? `message-${place}`,
    content: firstStr(row.content),
    isOwn: row.senderId === viewerId,
    senderName: firstStr(row.senderName),
    createdAt: timeOf(row.createdAt),
    isReadByOthers: listOf(row.readBy).some((id) => id !== viewerId),
  };
}
