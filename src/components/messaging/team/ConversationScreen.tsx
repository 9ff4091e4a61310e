import { messagingApi, staffDirectoryApi } from '@/core/api/endpoints/messaging';
import { POLL_INTERVALS } from '@/core/api/settings';
import { fieldsOf, isRecord, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { usePoll } from '@/core/data/usePoll';
import { recordsOf } from '@/core/rules/answers';
import { timeAgo } from '@/core/rules/time';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { Avatar } from '@/ui/Avatar';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Dot } from '@/ui/Dot';
import { EmptyState } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/ErrorView';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Composer, Thread, type ThreadMessage, ThreadScreen } from '@/ui/Thread';
import { toast } from '@/ui/toast';
import { useAction } from '@/ui/useAction';
import { useRouteParams } from '@/ui/useRouteParams';
import { Waiting } from '@/ui/Waiting';

import {
  directionOf,
  readConversation,
  readMessage,
  type StaffConversation,
  type StaffMessage,
  titleOf,
} from './conversation';
import { OFFLINE, readDirectory } from './directory';
import { reviewOf } from './moderation';
import { ReviewGate } from './ReviewGate';

export function ConversationScreen() {
  const id = text(useRouteParams().id) ?? '';
  return <Conversation key={id} id={id} />;
}

function Conversation({ id }: { id: string }) {
  const viewerId = useAuthStore(({ user }) => userIdOf(user));
  const { data, error, loading, refresh, update } = usePoll(() => loadThread(id, viewerId), {
    interval: POLL_INTERVALS.chat,
    enabled: !!id,
    focused: true,
  });
  const { run } = useAction();

  const send = (content: string) =>
    run('send', () => messagingApi.sendMessage(id, content), {
      fail: 'Failed to send message',
      say: toast.info,
      tellLate: true,
      then: (answer) => {
        if (isRecord(answer)) update((now) => ({ ...now, messages: withMessage(now.messages, answer, viewerId) }));
        void refresh();
      },
    });

  if (!data) {
    return (
      <ThreadScreen headerLeft={<BackNav fallback="/messages" />}>
        {error && !loading ? (
          <ErrorView message={error.message} onRetry={refresh} />
        ) : (
          <Waiting text="Loading conversation..." />
        )}
      </ThreadScreen>
    );
  }
  const { conversation, messages } = data;
  const { isRequest, colleague } = conversation;
  const review = reviewOf(conversation);
  return (
    <ThreadScreen>
      <Row gap="md" top="sm">
        <BackNav fallback="/messages" />
        {isRequest ? <RequestHeading request={conversation} /> : <ColleagueHeading chat={conversation} />}
      </Row>
      <ReviewGate id={id} request={conversation} onDecided={refresh} />
      <Thread
        follow="always"
        messages={messages.map(asBubble)}
        instead={
          <EmptyState
            emoji={isRequest ? '🏢' : '💬'}
            title="No messages yet"
            description={
              isRequest
                ? 'Administrative review decisions and clinical messages will appear here.'
                : `Send a message below to start collaborating with ${colleague.name}.`
            }
          />
        }
      >
        {isRequest && review.barred ? (
          <Notice tone={review.tone} text={review.barred} />
        ) : (
          <Composer placeholder={`Type a ${isRequest ? 'cross-facility' : 'team'} message...`} onSend={send} />
        )}
      </Thread>
    </ThreadScreen>
  );
}

function ColleagueHeading({ chat: { facilityId = '', colleague } }: { chat: StaffConversation }) {
  const { data: staff } = useLoad(
    facilityId && colleague.id ? `${facilityId} ${colleague.id}` : null,
    async () => readDirectory(await staffDirectoryApi.getFacilityStaff(facilityId)),
    { on: 'open' },
  );
  const { label, tone } = staff?.find(({ id }) => id === colleague.id)?.presence ?? OFFLINE;
  return (
    <>
      <Avatar name={colleague.name} size={42} />
      <Stack gap="none" grow>
        <Text variant="heading" role="heading" numberOfLines={1}>
          {colleague.name}
        </Text>
        <Row gap="xs" wrap>
          <Caption text={colleague.role} />
          <Dot tone={tone} />
          <Caption tone={tone} text={label} />
        </Row>
      </Stack>
    </>
  );
}

function RequestHeading({ request }: { request: StaffConversation }) {
  const { tone, label, longLabel = label } = reviewOf(request);
  return (
    <Stack gap="xs" grow>
      <Text variant="heading" role="heading" numberOfLines={1}>
        {titleOf(request)}
      </Text>
      <Row wrap>
        <StatusBadge label={longLabel} tone={tone} />
        <Caption text={`${request.category} • ${directionOf(request)}`} />
      </Row>
    </Stack>
  );
}

const asBubble = ({ id, content, isOwn, senderName, createdAt, isReadByOthers }: StaffMessage): ThreadMessage => ({
  id,
  message: content,
  sent: isOwn,
  senderName,
  timestamp: timeAgo(createdAt),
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
  // A mark that fails is sent again by the next load, which still finds the reader behind.
  if (conversation.unreadUpTo) messagingApi.markRead(id, conversation.unreadUpTo).catch(() => {});
  const messages = recordsOf(answer.messages);
  return { conversation, messages: messages.map((row, place) => readMessage(row, place, viewerId)) };
}
