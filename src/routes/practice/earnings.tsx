import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/earnings/PracticeEarningsScreen').then((m) => m.PracticeEarningsScreen),
);
