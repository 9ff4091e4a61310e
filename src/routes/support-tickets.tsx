import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ProSupportTicketsScreen() {
  return <NotBuiltYet name="Support tickets" />;
}
