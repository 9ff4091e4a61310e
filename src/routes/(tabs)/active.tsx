import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/delivery/rider/ActiveDeliveriesScreen').then((m) => m.ActiveDeliveriesScreen),
);
