import { router } from 'expo-router';

import { useUnreadCount } from '@/core/data/useUnreadCount';
import { useTheme } from '@/ui/theme';

import { HeaderIcon } from './HeaderIcon';
import { BellIcon } from './headerIcons';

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
