import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function BloodBankTab() {
  return <NotBuiltYet name="Blood bank" />;
}
