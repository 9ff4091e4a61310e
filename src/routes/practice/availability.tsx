import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/settings/PracticeAvailabilityScreen').then((m) => m.PracticeAvailabilityScreen),
);
