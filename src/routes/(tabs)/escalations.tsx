import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function EscalationsTab() {
  return <NotBuiltYet name="Escalations" />;
}
