import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/records/performance/PerformanceScreen').then((m) => m.PerformanceScreen),
);
