import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function RoundsScreen() {
  return <NotBuiltYet name="Rounds" />;
}
