import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ReferralsTab() {
  return <NotBuiltYet name="Referrals" />;
}
