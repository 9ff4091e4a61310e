import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function CentralQueueScreen() {
  return <NotBuiltYet name="Central queue" />;
}
