import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/records/dashboards/PerformanceScreen').then((m) => m.PerformanceScreen),
);
