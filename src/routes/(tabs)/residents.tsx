import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ResidentsScreen() {
  return <NotBuiltYet name="Residents" />;
}
