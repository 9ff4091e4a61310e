import { router } from 'expo-router';
import { useState } from 'react';

import { messagingApi } from '@/core/api/endpoints/messaging';
import { POLL_INTERVALS } from '@/core/api/settings';
import { listOf } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { timeAgo } from '@/core/rules/time';
import { dots, plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { type SessionUser, userIdOf } from '@/core/session/sessionUser';
import { Avatar } from '@/ui/Avatar';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CountPill } from '@/ui/CountPill';
import { EmptyState } from '@/ui/EmptyState';
import { ListScreen } from '@/ui/ListScreen';
import { Notice } from '@/ui/Notice';
import { PillTabs } from '@/ui/PillTabs';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { Waiting } from '@/ui/Waiting';

import { useOnFocus } from '../useOnFocus';
import { conversationHref, directionOf, readConversation, type StaffConversation, titleOf } from './conversation';
import { awaitsReview, reviewOf } from './moderation';
import { type ChatMode, NewChatSheet } from './NewChatSheet';

const TABS = {
  team: {
    verb: '+ New Chat',
    mode: 'colleague',
    empty: {
      emoji: '💬',
      title: 'No team messages yet',
      description: 'Start a direct chat with any on-duty doctor, nurse, pharmacist, or facility staff member.',
      actionLabel: '+ Start a Team Chat',
    },
  },
  inter_facility: {
    verb: '+ Request',
    mode: 'cross_facility',
    empty: {
      emoji: '🏢',
      title: 'No cross-facility requests',
      description: 'Coordinate medication transfers, stock inquiries, and lab referrals with partner facilities.',
      actionLabel: '+ New Cross-Facility Request',
    },
  },
} as const;

type Tab = keyof typeof TABS;

export function TeamMessagesScreen() {
  const user = useAuthStore((session) => session.user);
  const conversations = usePoll(() => loadConversations(user), { interval: POLL_INTERVALS.chat, focused: true });
  const { data = [], loading, error, refresh } = conversations;
  useOnFocus(refresh);
  const [tab, setTab] = useState<Tab>('team');
  const [mode, setMode] = useState<ChatMode>();

  const ofType = (type: Tab) => data.filter((conversation) => conversation.type === type);
  const awaiting = data.filter((conversation) => awaitsReview(conversation, user)).length;
  const warning = awaiting ? ` • ⚠️ ${awaiting}` : '';
  const compose = () => setMode(TABS[tab].mode);
  return (
    <>
      <ListScreen
        title="Staff Communications"
        subtitle="Intra-facility team chat & cross-facility coordination"
        headerLeft={<BackNav />}
        headerRight={<Button label={TABS[tab].verb} size="sm" fullWidth={false} onPress={compose} />}
        ListHeaderComponent={
          <Stack bottom="md">
            <PillTabs
              options={[
                { value: 'team', label: `👥 Team (${ofType('team').length})` },
                { value: 'inter_facility', label: `🏢 Cross-Facility (${ofType('inter_facility').length}${warning})` },
              ]}
              value={tab}
              onChange={setTab}
            />
            {tab === 'inter_facility' && awaiting > 0 && (
              <Notice
                tone="warning"
                text={`⚠️ ${plural(awaiting, 'Request')} Awaiting Admin Review`}
                note="Facility admin sign-off required to authorize cross-facility coordination"
              />
            )}
          </Stack>
        }
        data={ofType(tab)}
        renderItem={({ item }) => <ConversationCard conversation={item} />}
        ListEmptyComponent={
          loading ? (
            <Waiting text="Loading conversations..." />
          ) : error ? (
            <EmptyState
              variant="error"
              title="Messages unavailable"
              description="Could not load your conversations. Please check your connection."
              actionLabel="Try again"
              onAction={refresh}
            />
          ) : (
            <EmptyState {...TABS[tab].empty} onAction={compose} />
          )
        }
      />
      <NewChatSheet mode={mode} onMode={setMode} onClose={() => setMode(undefined)} onCreated={refresh} />
    </>
  );
}

function ConversationCard({ conversation }: { conversation: StaffConversation }) {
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
            <Text variant="caption" subtle>
              {timeAgo(conversation.lastMessageAt)}
            </Text>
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

const loadConversations = async (user: SessionUser | null | undefined): Promise<StaffConversation[]> =>
  listOf(await messagingApi.listConversations({ facilityId: user?.facilityId || undefined }))
    .map((row) => readConversation(row, userIdOf(user)))
    .filter(({ id }) => id);
