import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/records/chart/UnifiedPatientChartScreen').then((m) => m.UnifiedPatientChartScreen),
);
