import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticeInviteScreen() {
  return <NotBuiltYet name="Practice invite" />;
}
