import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FollowUpsScreen() {
  return <NotBuiltYet name="Follow ups" />;
}
