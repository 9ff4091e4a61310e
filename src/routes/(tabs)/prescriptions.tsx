import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/pharmacy/queue/PrescriptionsScreen').then((m) => m.PrescriptionsScreen),
);
