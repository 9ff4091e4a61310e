import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function HrTab() {
  return <NotBuiltYet name="Human resources" />;
}
