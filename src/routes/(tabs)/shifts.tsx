import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ShiftsScreen() {
  return <NotBuiltYet name="Shifts" />;
}
