import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function IncidentsTab() {
  return <NotBuiltYet name="Incidents" />;
}
