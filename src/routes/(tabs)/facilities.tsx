import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FacilitiesScreen() {
  return <NotBuiltYet name="Facilities" />;
}
