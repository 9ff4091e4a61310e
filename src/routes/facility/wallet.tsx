import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FacilityWalletScreen() {
  return <NotBuiltYet name="Facility wallet" />;
}
