import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ConsultDetail() {
  return <NotBuiltYet name="Consultation" />;
}
