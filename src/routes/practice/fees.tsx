import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticeFeesScreen() {
  return <NotBuiltYet name="Practice fees" />;
}
