import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PatientSummaryScreen() {
  return <NotBuiltYet name="Patient summary" />;
}
