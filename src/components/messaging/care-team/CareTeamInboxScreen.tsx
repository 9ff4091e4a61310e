import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { POLL_INTERVALS } from '@/core/api/settings';
import { useNetworkState } from '@/core/data/useNetworkState';
import { usePoll } from '@/core/data/usePoll';
import { timeAgo } from '@/core/rules/time';
import { BackNav } from '@/ui/BackNav';
import { Card } from '@/ui/Card';
import { EmptyState } from '@/ui/EmptyState';
import { ListScreen } from '@/ui/ListScreen';
import { LoadingList } from '@/ui/LoadingList';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { useOnFocus } from '../useOnFocus';
import { useAssignableStaff } from './AssignSheet';
import { assigneeOf, badgeOf, type CareTeamThread, loadThreads } from './careTeamThread';
import { ConversationView } from './ConversationView';

export const InboxTab = () => <CareTeamInboxScreen isTab />;

export function CareTeamInboxScreen({ isTab = false }: { isTab?: boolean }) {
  const { online } = useNetworkState();
  const inbox = usePoll(loadThreads, { interval: POLL_INTERVALS.notifications, focused: true });
  const { data: threads = [], loading, error, refresh } = inbox;
  const staff = useAssignableStaff();
  const [opened, open] = useState<CareTeamThread>();
  useOnFocus(refresh, opened?.id);

  // One that leaves the inbox while it is open stays as it was last read.
  const fresh = threads.find(({ id }) => id === opened?.id);
  if (fresh && fresh !== opened) open(fresh);

  if (opened) {
    return (
      <ConversationView
        key={opened.id}
        thread={opened}
        staff={staff}
        onChanged={refresh}
        onBack={() => open(undefined)}
      />
    );
  }
  const pending = threads.filter(({ status }) => status === 'pending').length;
  return (
    <ListScreen
      title="Care Team Inbox"
      subtitle={pending ? `${pending} pending` : undefined}
      back={false}
      headerLeft={!isTab && <BackNav />}
      headerRight={<HeaderActions />}
      ListHeaderComponent={
        <Stack bottom="sm">
          <OfflineBanner
            offline={!online || (!!error && threads.length > 0)}
            message={
              online
                ? 'The inbox could not refresh. Showing the last messages loaded in this session.'
                : "You're offline. Loaded messages remain visible; replying and assigning require a connection."
            }
          />
        </Stack>
      }
      data={threads}
      renderItem={({ item }) => <ThreadCard thread={item} onOpen={open} />}
      ListEmptyComponent={
        loading ? (
          <LoadingList count={3} />
        ) : error ? (
          <EmptyState
            variant="error"
            title="Couldn't load the care-team inbox"
            description="Check your connection and try again. Messages remain safely stored."
            actionLabel="Retry"
            onAction={refresh}
          />
        ) : (
          <EmptyState
            emoji="✓"
            title="No patient messages need attention"
            description="New follow-up questions routed to you or your discipline will appear here. You can safely leave this inbox and return when notified."
            actionLabel="Refresh"
            onAction={refresh}
          />
        )
      }
    />
  );
}

function ThreadCard({ thread, onOpen }: { thread: CareTeamThread; onOpen: (thread: CareTeamThread) => void }) {
  const { patientName, subject, first, assignedToName } = thread;
  return (
    <Card gap="sm" onPress={() => onOpen(thread)}>
      <Row align="start">
        <Stack gap="none" grow>
          <Text strong numberOfLines={1}>
            {patientName}
          </Text>
          <Text variant="label" numberOfLines={1}>
            {subject}
          </Text>
        </Stack>
        <StatusBadge {...badgeOf(thread)} dot={false} />
      </Row>
      <Text muted numberOfLines={2}>
        {first.text}
      </Text>
      <Row>
        <Text variant="caption" muted tone={assignedToName ? 'primary' : undefined} grow>
          {assigneeOf(thread)}
        </Text>
        <Text variant="caption" subtle>
          {timeAgo(first.createdAt)}
        </Text>
      </Row>
    </Card>
  );
}
