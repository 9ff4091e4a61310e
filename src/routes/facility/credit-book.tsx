import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/facility/credit-book/FacilityCreditBookScreen').then((m) => m.FacilityCreditBookScreen),
);
