import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function InboxTab() {
  return <NotBuiltYet name="Inbox" />;
}
