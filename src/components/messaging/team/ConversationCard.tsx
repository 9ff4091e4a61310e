import { router } from 'expo-router';

import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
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
  const title = titleOf(conversation);
  return (
    <Card
      accessibilityLabel={dots(
        title,
        isRequest ? label : colleague.role,
        unread > 0 && `${unread} unread`,
        lastMessage,
      )}
      onPress={() => router.push(conversationHref(id))}
    >
      <Row gap="md" align="start">
        <Avatar name={isRequest ? (subject ?? 'Inter Facility') : colleague.name} size={48} />
        <Stack gap="xs" grow>
          <Row>
            <Text variant="bodyMedium" numberOfLines={1} grow>
              {title}
            </Text>
            <AgeCaption since={conversation.lastMessageAt} />
          </Row>
          {isRequest && <StatusBadge label={label} tone={tone} />}
          <Caption text={isRequest ? dots(category, directionOf(conversation)) : colleague.role} />
          <Row>
            <Text muted={!unread} strong={unread > 0} numberOfLines={1} grow>
              {lastMessage}
            </Text>
            <CountPill count={unread} size={22} fill={color.primary} ink={color.onPrimary} />
          </Row>
        </Stack>
      </Row>
    </Card>
  );
}
