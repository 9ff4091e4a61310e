import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/lab/rapid-tests/OrderDiagnosticsScreen').then((m) => m.OrderDiagnosticsScreen),
);
