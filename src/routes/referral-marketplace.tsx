import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/central/referrals/ReferralMarketplaceScreen').then((m) => m.ReferralMarketplaceScreen),
);
