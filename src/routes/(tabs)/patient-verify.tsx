import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PatientVerifyScreen() {
  return <NotBuiltYet name="Patient verify" />;
}
