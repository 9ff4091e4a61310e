import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PatientAssistScreen() {
  return <NotBuiltYet name="Patient assist" />;
}
