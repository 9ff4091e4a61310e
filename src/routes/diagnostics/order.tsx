import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/lab/rapid-tests/OrderDiagnosticsScreen').then((m) => m.OrderDiagnosticsScreen),
);
