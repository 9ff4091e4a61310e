import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/delivery/detail/DeliveryDetailScreen').then((m) => m.DeliveryDetailScreen),
);
