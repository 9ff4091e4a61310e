import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/lab/rapid-tests/DiagnosticsWorklist').then((m) => m.DiagnosticsWorklist),
);
