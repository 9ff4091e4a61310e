import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/facility/money/FacilityWithdrawScreen').then((m) => m.FacilityWithdrawScreen),
);
