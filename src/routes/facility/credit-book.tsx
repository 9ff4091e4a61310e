import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/facility/credit-book/FacilityCreditBookScreen').then((m) => m.FacilityCreditBookScreen),
);
