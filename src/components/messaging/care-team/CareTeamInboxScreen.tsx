import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { POLL_INTERVALS } from '@/core/api/settings';
import { useNetworkState } from '@/core/data/useNetworkState';
import { usePoll } from '@/core/data/usePoll';
import { AgeCaption } from '@/ui/AgeCaption';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListScreen } from '@/ui/lists/ListScreen';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';

import { useOnFocus } from '../useOnFocus';
import { assigneeOf, badgeOf, type CareTeamThread, loadThreads, withReply } from './careTeamThread';
import { ConversationView } from './ConversationView';
import { useAssignableStaff } from './useAssignableStaff';

export function CareTeamInboxScreen() {
  const { online } = useNetworkState();
  const inbox = usePoll(loadThreads, { interval: POLL_INTERVALS.notifications, focused: true });
  const { data: threads = [], refresh, update } = inbox;
  const staff = useAssignableStaff();
  const [opened, open] = useState<CareTeamThread>();
  useOnFocus(refresh, opened?.id);

  // One that leaves the inbox while it is open stays as it was last read.
  const fresh = threads.find(({ id }) => id === opened?.id);
  if (fresh && fresh !== opened) open(fresh);

  if (opened) {
    const showReply = (text: string) => {
      const withIt = (thread: CareTeamThread) => (thread.id === opened.id ? withReply(thread, text) : thread);
      update((held) => held.map(withIt));
      open((thread) => thread && withIt(thread));
    };
    return (
      <Subject key={opened.id} name={opened.patientName}>
        <ConversationView
          thread={opened}
          readAt={inbox.stale ? inbox.updatedAt : null}
          staff={staff}
          onChanged={refresh}
          onReplied={showReply}
          onBack={() => open(undefined)}
        />
      </Subject>
    );
  }
  const pending = threads.filter(({ status }) => status === 'pending').length;
  return (
    <ListScreen
      title="Care Team Inbox"
      subtitle={pending ? `${pending} pending` : undefined}
      headerRight={<HeaderActions />}
      ListHeaderComponent={
        <Stack bottom="sm">
          <OfflineBanner
            offline={!online || (inbox.stale && threads.length > 0)}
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
      // Coming back to the screen reads again, too: nobody has pulled, so no wheel turns.
      refreshing={false}
      state={{
        // A refusal is told like any failure: the threads that are held stay readable.
        of: { ...inbox, accessError: null },
        skeletons: 3,
        whenStale: 'nothing',
        failed: FAILED,
        empty: { ...EMPTY, onAction: refresh },
      }}
    />
  );
}

const FAILED = {
  title: "Couldn't load the care-team inbox",
  description: 'Check your connection and try again. Messages remain safely stored.',
  actionLabel: 'Retry',
};

const EMPTY = {
  emoji: '✓',
  title: 'No patient messages need attention',
  description:
    'New follow-up questions routed to you or your discipline will appear here. You can safely leave this inbox and return when notified.',
  actionLabel: 'Refresh',
};

function ThreadCard({ thread, onOpen }: { thread: CareTeamThread; onOpen: (thread: CareTeamThread) => void }) {
  const { patientName, subject, first, assignedToName } = thread;
  return (
    <Card gap="sm" onPress={() => onOpen(thread)}>
      <CardHead title={patientName}>
        <StatusBadge {...badgeOf(thread)} dot={false} />
      </CardHead>
      <Text variant="label" numberOfLines={2}>
        {subject}
      </Text>
      <Text muted numberOfLines={2}>
        {first.text}
      </Text>
      <Row>
        <Caption grow tone={assignedToName ? 'primary' : undefined} text={assigneeOf(thread)} />
        <AgeCaption since={first.createdAt} />
      </Row>
    </Card>
  );
}
