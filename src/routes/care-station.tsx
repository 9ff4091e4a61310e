import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function CareStationScreen() {
  return <NotBuiltYet name="Care station" />;
}
