import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FacilityConsoleScreen() {
  return <NotBuiltYet name="Facility console" />;
}
