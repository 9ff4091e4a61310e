import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function VitalsScreen() {
  return <NotBuiltYet name="Vitals" />;
}
