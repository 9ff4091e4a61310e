import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function DialysisTab() {
  return <NotBuiltYet name="Dialysis" />;
}
