import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function WalkInsScreen() {
  return <NotBuiltYet name="Walk-ins" />;
}
