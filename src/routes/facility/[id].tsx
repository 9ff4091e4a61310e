import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FacilityDetail() {
  return <NotBuiltYet name="Facility" />;
}
