import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/messaging/notifications/NotificationSettingsScreen').then((m) => m.NotificationSettingsScreen),
);
