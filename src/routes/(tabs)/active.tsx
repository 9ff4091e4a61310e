import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/delivery/rider/ActiveDeliveriesScreen').then((m) => m.ActiveDeliveriesScreen),
);
