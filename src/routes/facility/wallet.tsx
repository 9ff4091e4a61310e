import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/facility/money/FacilityWalletScreen').then((m) => m.FacilityWalletScreen),
);
