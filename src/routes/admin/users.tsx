import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function AdminUsersScreen() {
  return <NotBuiltYet name="Admin users" />;
}
