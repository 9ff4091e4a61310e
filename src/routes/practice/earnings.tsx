import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/earnings/PracticeEarningsScreen').then((m) => m.PracticeEarningsScreen),
);
