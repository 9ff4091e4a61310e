import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function NotificationSettingsScreen() {
  return <NotBuiltYet name="Notification settings" />;
}
