import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function AdminDelegationsScreen() {
  return <NotBuiltYet name="Admin delegations" />;
}
