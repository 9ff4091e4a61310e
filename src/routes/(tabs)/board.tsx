import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function BoardScreen() {
  return <NotBuiltYet name="SLA board" />;
}
