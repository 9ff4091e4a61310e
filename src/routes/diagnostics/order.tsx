import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function OrderDiagnosticsScreen() {
  return <NotBuiltYet name="New point-of-care test" />;
}
