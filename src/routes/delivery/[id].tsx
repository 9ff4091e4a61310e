import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/delivery/detail/DeliveryDetailScreen').then((m) => m.DeliveryDetailScreen),
);
