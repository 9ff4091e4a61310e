import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/records/summary/PatientSummaryScreen').then((m) => m.PatientSummaryScreen),
);
