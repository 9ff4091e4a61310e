import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/messaging/notifications/NotificationsScreen').then((m) => m.NotificationsScreen),
);
