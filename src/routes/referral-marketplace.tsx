import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/central/referrals/ReferralMarketplaceScreen').then((m) => m.ReferralMarketplaceScreen),
);
