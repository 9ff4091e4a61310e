import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PrescriptionsScreen() {
  return <NotBuiltYet name="Prescriptions" />;
}
