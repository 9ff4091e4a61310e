import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ConversationScreen() {
  return <NotBuiltYet name="Conversation" />;
}
