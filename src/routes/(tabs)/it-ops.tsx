import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ItOpsTab() {
  return <NotBuiltYet name="IT operations" />;
}
