import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PatientsTab() {
  return <NotBuiltYet name="Patients" />;
}
