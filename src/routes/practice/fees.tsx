import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/settings/PracticeFeesScreen').then((m) => m.PracticeFeesScreen),
);
