import { staffCareTeamApi } from '@/core/api/endpoints/careTeam';
import type { Loose } from '@/core/base/readers';
import { recordsOf, timeOf, wordOf } from '@/core/rules/answers';
import { timeAgo } from '@/core/rules/time';
import { dots, firstStr, labelOf } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';
import type { ThreadMessage } from '@/ui/Thread';

/** What a patient has written to their care team, and what followed. */
export interface CareTeamThread {
  id: string;
  patientName: string;
  subject: string;
  status?: string;
  assignedToName?: string;
  /** When the viewer last read it, in epoch milliseconds. */
  readAt?: number;
  first: CareTeamMessage;
  replies: CareTeamMessage[];
}

interface CareTeamMessage {
  id: string;
  text: string;
  isPatients: boolean;
  createdAt?: number;
  /** By a mark of its own; the thread's may cover it too. */
  isRead: boolean;
}

export const loadThreads = async (): Promise<CareTeamThread[]> =>
  recordsOf(await staffCareTeamApi.list())
    .map(readThread)
    .filter(({ id }) => id);

export function readThread(row: Loose): CareTeamThread {
  const id = wordOf(row.id);
  const createdAt = timeOf(row.createdAt);
  return {
    id,
    patientName: firstStr(row.patientName) ?? 'Patient',
    subject: wordOf(row.subject),
    status: firstStr(row.status),
    assignedToName: firstStr(row.assignedToName),
    readAt: timeOf(row.readAtForViewer),
    first: { id, text: wordOf(row.message), isPatients: true, createdAt, isRead: false },
    replies: recordsOf(row.replies).map((reply, place) => ({
      id: firstStr(reply.id, reply.replyId) ?? `${id}-reply-${place}`,
      text: wordOf(reply.text, reply.reply),
      isPatients: reply.authorType === 'patient',
      createdAt: timeOf(reply.createdAt),
      isRead: Boolean(reply.readAtForViewer),
    })),
  };
}

/** With what has just been sent, until the inbox is read again. */
export const withReply = (thread: CareTeamThread, text: string): CareTeamThread => {
  const [id, createdAt] = [`${thread.id}-sent-${thread.replies.length}`, Date.now()];
  return { ...thread, replies: [...thread.replies, { id, text, createdAt, isPatients: false, isRead: true }] };
};

/** `markedAt`: when this opening marked the thread read, which the list may not know yet. */
export function timelineOf(thread: CareTeamThread, markedAt = 0, now?: number): ThreadMessage[] {
  const { patientName, first, replies, readAt } = thread;
  const cutOff = Math.max(readAt ?? 0, markedAt);
  return [first, ...replies].map(({ id, text, isPatients, createdAt, isRead }) => {
    const isCovered = cutOff > 0 && (createdAt ?? 0) <= cutOff;
    return {
      id,
      message: text,
      sent: !isPatients,
      senderName: patientName,
      timestamp: dots(timeAgo(createdAt, now), isPatients && (isRead || isCovered) && 'Read by you'),
    };
  });
}

type Badge = { label: string; tone: StatusTone };

const BADGES: Record<string, Badge> = {
  pending: { label: 'Pending', tone: 'neutral' },
  closed: { label: 'Closed', tone: 'neutral' },
};

export const badgeOf = ({ status }: CareTeamThread): Badge =>
  labelOf<Badge, Badge>(BADGES, status, { label: 'Responded', tone: 'success' });

export const assigneeOf = ({ assignedToName }: CareTeamThread): string =>
  assignedToName ? `Assigned to ${assignedToName}` : 'Unassigned';
