import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/facility/insurance/ClaimDetailScreen').then((m) => m.ClaimDetailScreen),
);
