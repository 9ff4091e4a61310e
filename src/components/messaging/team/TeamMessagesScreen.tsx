import { useState } from 'react';

import { messagingApi } from '@/core/api/endpoints/messaging';
import { POLL_INTERVALS } from '@/core/api/settings';
import { listOf } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { type SessionUser, userIdOf } from '@/core/session/sessionUser';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { ListScreen } from '@/ui/lists/ListScreen';
import { Notice } from '@/ui/Notice';
import { PillTabs } from '@/ui/PillTabs';
import { Stack } from '@/ui/Stack';

import { useOnFocus } from '../useOnFocus';
import { readConversation, type StaffConversation } from './conversation';
import { ConversationCard } from './ConversationCard';
import { awaitsReview } from './moderation';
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
  const { data = [], refresh } = conversations;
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
        // Coming back to the screen reads again, too: nobody has pulled, so no wheel turns.
        refreshing={false}
        state={{
          of: { ...conversations, accessError: null },
          waiting: 'Loading conversations...',
          failed: {
            title: 'Messages unavailable',
            description: 'Could not load your conversations. Please check your connection.',
            actionLabel: 'Try again',
          },
          empty: { ...TABS[tab].empty, onAction: compose },
        }}
      />
      <NewChatSheet mode={mode} onMode={setMode} onClose={() => setMode(undefined)} onCreated={refresh} />
    </>
  );
}

const loadConversations = async (user: SessionUser | null | undefined): Promise<StaffConversation[]> =>
  listOf(await messagingApi.listConversations({ facilityId: user?.facilityId || undefined }))
    .map((row) => readConversation(row, userIdOf(user)))
    .filter(({ id }) => id);
