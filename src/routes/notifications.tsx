import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function NotificationsScreen() {
  return <NotBuiltYet name="Notifications" />;
}
