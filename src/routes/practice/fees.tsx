import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/settings/PracticeFeesScreen').then((m) => m.PracticeFeesScreen),
);
