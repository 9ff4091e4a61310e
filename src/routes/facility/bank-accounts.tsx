import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function FacilityBankAccountsScreen() {
  return <NotBuiltYet name="Facility bank accounts" />;
}
