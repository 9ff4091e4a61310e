import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/messaging/notifications/NotificationSettingsScreen').then((m) => m.NotificationSettingsScreen),
);
