import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function RadiologySignoffQueueScreen() {
  return <NotBuiltYet name="Sign-off queue" />;
}
