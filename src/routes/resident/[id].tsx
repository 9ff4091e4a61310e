import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ResidentChart() {
  return <NotBuiltYet name="Resident" />;
}
