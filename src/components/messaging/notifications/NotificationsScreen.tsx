import { router } from 'expo-router';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { HeaderIcon } from '@/components/shell/header/HeaderIcon';
import { AgeCaption } from '@/ui/AgeCaption';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Dot } from '@/ui/Dot';
import { ListScreen } from '@/ui/lists/ListScreen';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { NotificationItem } from './inbox';
import { useInbox } from './useInbox';

export function NotificationsScreen() {
  const { inbox, tap, markAll } = useInbox();
  const shown = inbox.data;
  return (
    <ListScreen
      title="Notifications"
      subtitle={shown && (shown.unread > 0 ? `${shown.unread} unread` : 'All caught up')}
      headerLeft={<BackNav />}
      headerRight={
        <>
          {shown && shown.unread > 0 && (
            <Button
              label="Mark all"
              accessibilityLabel="Mark all read"
              variant="ghost"
              size="sm"
              fullWidth={false}
              onPress={() => markAll(shown)}
            />
          )}
          <HeaderIcon label="Notification settings" onPress={() => router.push('/notification-settings')}>
            <Text variant="heading">⚙︎</Text>
          </HeaderIcon>
          <HeaderActions />
        </>
      }
      data={shown?.items ?? []}
      keyExtractor={({ id }, place) => id || `row-${place}`}
      refreshing={false}
      state={{
        of: inbox,
        skeletons: 5,
        empty: {
          emoji: '🔔',
          title: 'No notifications',
          description: 'Alerts and updates from your facility will appear here.',
        },
      }}
      renderItem={({ item }) => <NotificationCard item={item} onPress={tap} />}
    />
  );
}

function NotificationCard({ item, onPress }: { item: NotificationItem; onPress: (item: NotificationItem) => void }) {
  const { isRead, headline, detail, createdAt } = item;
  return (
    <Card tone={isRead ? undefined : 'primary'} tinted onPress={() => onPress(item)}>
      <Row gap="md">
        {!isRead && (
          <Stack role="img" aria-label="Unread">
            <Dot tone="primary" />
          </Stack>
        )}
        <Stack gap="xs" grow>
          <Text variant="bodyMedium" numberOfLines={2}>
            {headline}
          </Text>
          {!!detail && (
            <Text muted numberOfLines={3}>
              {detail}
            </Text>
          )}
          <AgeCaption since={createdAt} />
        </Stack>
      </Row>
    </Card>
  );
}
