import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function DiagnosticsWorklist() {
  return <NotBuiltYet name="Point-of-care tests" />;
}
