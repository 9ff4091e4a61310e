import { useEffect } from 'react';

import { messagingApi } from '@/core/api/endpoints/messaging';
import { POLL_INTERVALS } from '@/core/api/settings';
import { fieldsOf, isRecord, text } from '@/core/base/readers';
import { useInView } from '@/core/data/useInView';
import { usePoll } from '@/core/data/usePoll';
import { recordsOf } from '@/core/rules/answers';
import { timeAgo } from '@/core/rules/time';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { BackNav } from '@/ui/BackNav';
import { EmptyState } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/lists/ErrorView';
import { Waiting } from '@/ui/lists/Waiting';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { StaleBadge } from '@/ui/StaleBadge';
import { Composer, Thread, type ThreadMessage, ThreadScreen } from '@/ui/Thread';
import { toast } from '@/ui/toast';
import { useNow } from '@/ui/useNow';

import { composerOf, readConversation, readMessage, type StaffMessage, titleOf } from './conversation';
import { ConversationHeading } from './ConversationHeading';
import { reviewOf } from './moderation';
import { ReviewGate } from './ReviewGate';
import { WaitingMessage } from './WaitingMessage';

export function ConversationScreen() {
  const id = text(useRouteParams().id) ?? '';
  return <Conversation key={id} id={id} />;
}

/** Until more is known it is a chat, and can be written in. */
const UNREAD = { conversation: readConversation({}), messages: [] };

function Conversation({ id }: { id: string }) {
  const viewerId = useAuthStore(({ user }) => userIdOf(user));
  const thread = usePoll(() => loadThread(id, viewerId), {
    interval: POLL_INTERVALS.chat,
    enabled: !!id,
    focused: true,
  });
  const { data, error, loading, refresh, update } = thread;
  useReadMark(id, data?.conversation.unreadUpTo, thread.updatedAt);
  const now = useNow(60_000);

  const { conversation, messages } = data ?? UNREAD;
  const { isRequest, colleague } = conversation;
  const review = reviewOf(conversation);
  return (
    <ThreadScreen>
      <Row gap="md" top="sm">
        <BackNav fallback="/messages" />
        {data && <ConversationHeading of={conversation} />}
      </Row>
      {thread.stale && <StaleBadge lastUpdatedAt={thread.updatedAt} stale />}
      <ReviewGate id={id} request={conversation} onDecided={refresh} />
      <Thread
        follow="always"
        messages={messages.map((message) => asBubble(message, now))}
        instead={
          data ? (
            <EmptyState
              emoji={isRequest ? '🏢' : '💬'}
              title="No messages yet"
              description={
                isRequest
                  ? 'Administrative review decisions and clinical messages will appear here.'
                  : `Send a message below to start collaborating with ${colleague.name}.`
              }
            />
          ) : error && !loading ? (
            <ErrorView message={error.message} onRetry={refresh} />
          ) : (
            <Waiting text="Loading conversation..." />
          )
        }
      >
        {isRequest && review.barred ? (
          <>
            <Notice tone={review.tone} text={review.barred} />
            {conversation.moderationStatus !== 'rejected' && (
              <WaitingMessage id={id} messages={messages} refresh={refresh} />
            )}
          </>
        ) : (
          <Composer
            placeholder={`Type a ${isRequest ? 'cross-facility' : 'team'} message...`}
            subject={composerOf(id)}
            isRead={!!data}
            disabled={!id}
            onSend={(content) => messagingApi.sendMessage(id, content)}
            about={titleOf(conversation)}
            fail="Failed to send message"
            say={toast.info}
            then={(answer) => {
              if (!isRecord(answer)) return;
              update((held) => ({ ...held, messages: withMessage(held.messages, answer, viewerId) }));
            }}
            refresh={refresh}
          />
        )}
      </Thread>
    </ThreadScreen>
  );
}

/**
 * Marks as read what is on show, once somebody looks at it: the thread goes on being read behind other screens. A mark
 * that fails is sent again after the next read, which still finds the reader behind.
 */
function useReadMark(id: string, unreadUpTo: number | undefined, readAt: number | null): void {
  const { focused, appActive } = useInView();
  const isSeen = focused && appActive;
  useEffect(() => {
    if (isSeen && unreadUpTo) messagingApi.markRead(id, unreadUpTo).catch(() => {});
  }, [id, isSeen, unreadUpTo, readAt]);
}

const asBubble = (
  { id, content, isOwn, senderName, createdAt, isReadByOthers }: StaffMessage,
  now: number,
): ThreadMessage => ({
  id,
  message: content,
  sent: isOwn,
  senderName,
  timestamp: timeAgo(createdAt, now),
  read: isReadByOthers,
});

/** A poll may have brought it already. */
function withMessage(messages: StaffMessage[], answer: unknown, viewerId?: string): StaffMessage[] {
  const message = readMessage(answer, messages.length, viewerId);
  return messages.some(({ id }) => id === message.id) ? messages : [...messages, message];
}

async function loadThread(id: string, viewerId?: string) {
  const answer = fieldsOf(await messagingApi.getConversation(id));
  if (!isRecord(answer.conversation)) throw new Error('This conversation could not be loaded.');
  const conversation = readConversation(answer.conversation, viewerId);
  const messages = recordsOf(answer.messages);
  return { conversation, messages: messages.map((row, place) => readMessage(row, place, viewerId)) };
}
