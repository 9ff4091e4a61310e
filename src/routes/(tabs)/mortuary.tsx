import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function MortuaryTab() {
  return <NotBuiltYet name="Mortuary" />;
}
