import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticeAvailabilityScreen() {
  return <NotBuiltYet name="Practice availability" />;
}
