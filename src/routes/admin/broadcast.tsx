import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function BroadcastScreen() {
  return <NotBuiltYet name="Broadcast" />;
}
