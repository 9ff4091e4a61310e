import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/settings/PracticeAvailabilityScreen').then((m) => m.PracticeAvailabilityScreen),
);
