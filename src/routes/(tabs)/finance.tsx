import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FinanceTab() {
  return <NotBuiltYet name="Finance" />;
}
