import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PrescriptionDetail() {
  return <NotBuiltYet name="Prescription" />;
}
