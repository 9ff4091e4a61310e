import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function InsuranceScreen() {
  return <NotBuiltYet name="Insurance" />;
}
