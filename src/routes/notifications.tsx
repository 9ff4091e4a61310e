import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/messaging/notifications/NotificationsScreen').then((m) => m.NotificationsScreen),
);
