import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { POLL_INTERVALS } from '@/core/api/settings';
import { useInView } from '@/core/data/useInView';
import { usePoll } from '@/core/data/usePoll';
import { formatTime } from '@/core/rules/time';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { EmptyState } from '@/ui/EmptyState';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { Composer, Thread, type ThreadMessage } from '@/ui/Thread';

import { type ConsultChatMessage, readChat } from './chatMessage';

interface ChatThreadProps {
  consultationId: string;
  isCompleted?: boolean;
  careChannelStatus?: string;
  /** The conversation has moved. */
  onActivity?: () => void;
}

const COPILOT_ROOM = 48;

/** A message that is on its way, and how often the thread showed its text when it was sent. */
interface Echo {
  id: string;
  message: string;
  listed: number;
}

/** The clinician's text channel with the patient. */
export function ChatThread({ consultationId: id, isCompleted, careChannelStatus, onActivity }: ChatThreadProps) {
  const ownId = useAuthStore(({ user }) => userIdOf(user) ?? '');
  const chat = usePoll(async () => readChat(await consultationsApi.messages(id)), {
    interval: POLL_INTERVALS.chat,
    focused: true,
  });
  const { data: messages = [], loading, error, updatedAt, refresh } = chat;
  const [echoes, setEchoes] = useState<Echo[]>([]);

  const unread = messages.filter(({ senderId, isMarked }) => senderId !== ownId && !isMarked);
  useReceipts(id, unread.map((message) => message.id).join(), updatedAt, refresh);
  useOnGrowth(messages.length, onActivity);

  const timesListed = (text: string) =>
    messages.filter(({ senderId, message }) => senderId === ownId && message === text).length;

  async function send(message: string): Promise<void> {
    const echo = { id: `opt_${Date.now()}`, message, listed: timesListed(message) };
    setEchoes((now) => [...now, echo]);
    try {
      await consultationsApi.sendMessage(id, { message });
    } catch (failure) {
      setEchoes((now) => now.filter((other) => other !== echo));
      throw failure;
    }
  }

  // A second "Yes" is under way until there is one more.
  const pending = echoes.filter(({ message, listed }) => timesListed(message) <= listed);
  if (pending.length < echoes.length) setEchoes(pending);
  return (
    <Thread
      endRoom={COPILOT_ROOM}
      messages={[
        ...messages.map((message) => asBubble(message, ownId)),
        ...pending.map((echo) => ({ ...echo, isEcho: true, sent: true, timestamp: 'Sending…' })),
      ]}
      instead={
        loading ? (
          <Placeholders />
        ) : error ? (
          <EmptyState
            variant="error"
            title="Couldn't load chat"
            description="Check your connection and try again."
            actionLabel="Retry"
            onAction={refresh}
          />
        ) : (
          <EmptyState
            emoji="💬"
            title="No messages yet"
            description="Start the conversation with your patient — your first message will appear here."
          />
        )
      }
    >
      {isCompleted || careChannelStatus === 'closed' ? (
        <Stack testID="pro-chat-closed-banner">
          <Notice
            tone="neutral"
            text="🔒 Consultation completed — clinical chat channel with this patient is closed."
          />
        </Stack>
      ) : careChannelStatus === 'paused' ? (
        <Stack testID="pro-chat-paused-banner">
          <Notice tone="warning" text="⏸ Consultation care channel has been paused by clinical staff" />
        </Stack>
      ) : (
        <Composer
          placeholder="Message patient…"
          verb="↑"
          verbLabel="Send message"
          subject={`chat ${id}`}
          echoes
          onSend={send}
          isRead={!!chat.data}
          fail="Message didn't send — tap send to retry."
          refresh={refresh}
          then={onActivity}
        />
      )}
    </Thread>
  );
}

/** Marks what is unread, and again with the next list if that failed. What the server leaves unread is marked once. */
function useReceipts(id: string, unreadIds: string, listedAt: number | null, refresh: () => Promise<void>): void {
  // A nurse who follows the chat must not tell the patient that the doctor has read it.
  const marks = useAuthStore(({ user }) => ['doctor', 'patient', ''].includes(user?.role ?? ''));
  const marked = useRef('');
  const { focused, appActive } = useInView();
  const isSeen = focused && appActive;
  const { run } = useAction();
  const mark = useEffectEvent(() => {
    if (!marks || !isSeen || !unreadIds || unreadIds === marked.current) return;
    void run('read', () => consultationsApi.markRead(id), {
      fail: 'Could not save the read receipt.',
      refusals: { 403: null },
      then: () => void (marked.current = unreadIds),
      refresh,
    });
  });
  useEffect(() => mark(), [unreadIds, listedAt, isSeen]);
}

/** The first messages are no news. */
function useOnGrowth(count: number, tell?: () => void): void {
  const before = useRef(0);
  const grown = useEffectEvent(() => tell?.());
  useEffect(() => {
    if (before.current > 0 && count > before.current) grown();
    before.current = count;
  }, [count]);
}

const asBubble = (line: ConsultChatMessage, ownId: string): ThreadMessage => ({
  id: line.id,
  message: line.message,
  sent: line.senderId === ownId || line.isDoctors,
  isColleagues: line.senderId !== ownId,
  timestamp: formatTime(line.sentAt),
  read: line.isRead,
  attachments: line.attachments,
});

const Placeholders = () => (
  <Stack role="progressbar" aria-label="Loading">
    <Skeleton width="70%" height={40} radius={16} />
    <Stack align="end">
      <Skeleton width="55%" height={40} radius={16} />
    </Stack>
    <Skeleton width="70%" height={40} radius={16} />
  </Stack>
);
