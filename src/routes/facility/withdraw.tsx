import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/facility/money/FacilityWithdrawScreen').then((m) => m.FacilityWithdrawScreen),
);
