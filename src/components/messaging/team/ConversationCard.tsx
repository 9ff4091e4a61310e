import { router } from 'expo-router';

import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { CountPill } from '@/ui/CountPill';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { conversationHref, directionOf, type StaffConversation, titleOf } from './conversation';
import { reviewOf } from './moderation';

export function ConversationCard({ conversation }: { conversation: StaffConversation }) {
  const { color } = useTheme();
  const { id, isRequest, subject, colleague, category, unread, lastMessage = 'No messages yet' } = conversation;
  const { label, tone } = reviewOf(conversation);
  return (
    <Card onPress={() => router.push(conversationHref(id))}>
      <Row gap="md" align="start">
        <Stack aria-hidden>
          <Avatar name={isRequest ? (subject ?? 'Inter Facility') : colleague.name} size={48} />
        </Stack>
        <Stack gap="xs" grow>
          <CardHead title={titleOf(conversation)} titleLines={2}>
            <AgeCaption since={conversation.lastMessageAt} />
          </CardHead>
          {isRequest && <StatusBadge label={label} tone={tone} />}
          <Caption text={isRequest ? dots(category, directionOf(conversation)) : colleague.role} />
          <Row>
            <Text muted={!unread} strong={unread > 0} numberOfLines={1} grow>
              {lastMessage}
            </Text>
            {unread > 0 && (
              <Stack role="img" aria-label={`${unread} unread`}>
                <CountPill count={unread} size={22} fill={color.primary} ink={color.onPrimary} />
              </Stack>
            )}
          </Row>
        </Stack>
      </Row>
    </Card>
  );
}
