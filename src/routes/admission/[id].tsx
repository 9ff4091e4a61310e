import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function AdmissionChart() {
  return <NotBuiltYet name="Admission" />;
}
