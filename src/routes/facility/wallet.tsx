import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/facility/money/FacilityWalletScreen').then((m) => m.FacilityWalletScreen),
);
