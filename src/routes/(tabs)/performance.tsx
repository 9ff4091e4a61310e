import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/records/performance/PerformanceScreen').then((m) => m.PerformanceScreen),
);
