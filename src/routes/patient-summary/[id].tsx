import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/records/summary/PatientSummaryScreen').then((m) => m.PatientSummaryScreen),
);
