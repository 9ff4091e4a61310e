import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticeEarningsScreen() {
  return <NotBuiltYet name="Practice earnings" />;
}
