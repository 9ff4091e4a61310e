import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FacilityCreditBookScreen() {
  return <NotBuiltYet name="Facility credit book" />;
}
