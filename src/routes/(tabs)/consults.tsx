import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ConsultsScreen() {
  return <NotBuiltYet name="Consults" />;
}
