import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function ReferralMarketplaceScreen() {
  return <NotBuiltYet name="Referral marketplace" />;
}
