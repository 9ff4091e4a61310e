import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function MaternityTab() {
  return <NotBuiltYet name="Maternity" />;
}
