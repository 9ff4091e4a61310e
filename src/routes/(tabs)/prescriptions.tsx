import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/pharmacy/queue/PrescriptionsScreen').then((m) => m.PrescriptionsScreen),
);
