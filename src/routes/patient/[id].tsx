import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/records/chart/UnifiedPatientChartScreen').then((m) => m.UnifiedPatientChartScreen),
);
