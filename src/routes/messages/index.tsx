import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function TeamMessagesScreen() {
  return <NotBuiltYet name="Team messages" />;
}
