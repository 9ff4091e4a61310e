import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FacilityWithdrawScreen() {
  return <NotBuiltYet name="Facility withdraw" />;
}
