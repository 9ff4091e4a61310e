import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function QueueScreen() {
  return <NotBuiltYet name="Queue" />;
}
