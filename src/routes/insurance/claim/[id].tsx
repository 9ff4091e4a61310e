import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/facility/insurance/ClaimDetailScreen').then((m) => m.ClaimDetailScreen),
);
