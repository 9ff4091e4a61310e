import { type Href, router } from 'expo-router';

import { staffCareTeamApi } from '@/core/api/endpoints/careTeam';
import { POLL_INTERVALS } from '@/core/api/settings';
import { fieldsOf, listOf } from '@/core/base/readers';
import { usePoll, type PollResult } from '@/core/data/usePoll';
import { useUnreadCount } from '@/core/data/useUnreadCount';
import { humanizeRole } from '@/core/rules/roles';
import { plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { fullNameOf, userIdOf } from '@/core/session/sessionUser';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CountPill } from '@/ui/CountPill';
import { GlassCard } from '@/ui/glass/GlassCard';
import { ListRow } from '@/ui/lists/ListRow';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
import { formatUpdatedAgo } from '@/ui/StaleBadge';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { HeaderActions } from '../header/HeaderActions';
import { AdminDashboardWidget } from './AdminDashboardWidget';
import { HomeBanners } from './HomeBanners';
import { WebHandoffCard } from './WebHandoffCard';

/** Where people start whose work is mostly on the web: who they are, and what waits for them. */
export function HomeScreen() {
  const user = useAuthStore((session) => session.user);
  const { role, email, profile } = user ?? {};
  const unread = useUnreadCount();
  const messages = usePoll(countPendingMessages, {
    interval: POLL_INTERVALS.notifications,
    share: 'pending-messages',
    pollKey: userIdOf(user),
  });
  const refresh = () => {
    void unread.refresh();
    void messages.refresh();
  };
  return (
    <Screen
      scroll
      title={`Hi, ${profile?.firstName || 'there'}`}
      subtitle="Quenmara Pro"
      headerRight={<HeaderActions />}
      refreshing={unread.isRefreshing || messages.isRefreshing}
      onRefresh={refresh}
      gap="base"
    >
      <HomeBanners audience="pro" />
      {unread.updatedAt && <LastRead at={unread.updatedAt} isOld={unread.stale} />}
      <GlassCard variant="elevated">
        <Row gap="md">
          <Avatar name={fullNameOf(profile)} size={48} tone="secondary" />
          <Stack gap="sm" grow>
            <Text variant="bodyMedium">{email}</Text>
            <StatusBadge status="active" label={humanizeRole(role)} />
          </Stack>
        </Row>
      </GlassCard>
      {(role === 'lab_technician' || role === 'lab_admin') && <IncomingLabOrders />}
      {role === 'admin' || role === 'super_admin' ? (
        <AdminDashboardWidget />
      ) : (
        <WebHandoffCard
          title="Your full toolkit is on the web"
          description="Your role's deep workflows — records, configuration and reporting — run on the Quenmara web dashboard. This app keeps you on top of messages and notifications while you are away from a desk."
        />
      )}
      <Card rows>
        <CountRow
          title="Care team inbox"
          of={messages}
          some={(count) => plural(count, 'pending patient message')}
          none="Patient messages to your care team"
          unknown="Message status unavailable — open to retry"
          href="/care-team-inbox"
          divider
        />
        <CountRow
          title="Notifications"
          of={unread}
          some={(count) => `${count} unread`}
          none="You are all caught up"
          unknown="Notification status unavailable — open to retry"
          href="/notifications"
        />
      </Card>
      <Button label="Go to notifications" variant="outline" onPress={() => router.push('/notifications')} />
    </Screen>
  );
}

/** While the network is away nothing else draws it anew, and it would go on saying "just now". */
const LastRead = ({ at, isOld }: { at: number; isOld: boolean }) => (
  <Caption aria-live="polite" text={formatUpdatedAgo(at, useNow(60_000, isOld))} />
);

const countPendingMessages = async (): Promise<number> =>
  listOf(await staffCareTeamApi.list()).filter((thread) => fieldsOf(thread).status === 'pending').length;

const IncomingLabOrders = () => (
  <Card rows elevation="md" onPress={() => router.push('/lab/incoming')}>
    <ListRow
      title="Incoming lab orders"
      subtitle="Review orders routed to your laboratory"
      left={
        <Text aria-hidden variant="title">
          🔬
        </Text>
      }
      showChevron
    />
  </Card>
);

interface CountRowProps {
  title: string;
  of: PollResult<number>;
  /** What is said of a count, of none, and when the count could not be read. */
  some: (count: number) => string;
  none: string;
  unknown: string;
  href: Href;
  divider?: boolean;
}

function CountRow({ title, of: poll, some, none, unknown, href, divider }: CountRowProps) {
  const { data: count = 0, error } = poll;
  const isUnknown = error !== null && poll.data === undefined;
  return (
    <ListRow
      title={title}
      subtitle={isUnknown ? unknown : count > 0 ? some(count) : none}
      right={
        isUnknown ? (
          <Text aria-hidden tone="warning" strong>
            !
          </Text>
        ) : (
          <CountPill count={count} size={22} />
        )
      }
      showChevron
      divider={divider}
      onPress={() => router.push(href)}
    />
  );
}
