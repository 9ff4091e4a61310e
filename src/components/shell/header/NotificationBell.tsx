import { router } from 'expo-router';

import { useUnreadCount } from '@/core/data/useUnreadCount';
import { useTheme } from '@/ui/theme';

import { BellIcon } from './headerIcons';
import { HeaderIcon } from './HeaderIcon';

export function NotificationBell() {
  const { color } = useTheme();
  const { data: unread = 0 } = useUnreadCount();
  return (
    <HeaderIcon
      label={unread > 0 ? `Notifications, ${unread} unread` : 'Notifications'}
      count={unread}
      onPress={() => router.push('/notifications')}
    >
      <BellIcon color={color.text} />
    </HeaderIcon>
  );
}
