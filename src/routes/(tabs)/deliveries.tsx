import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/delivery/DeliveriesScreen').then((m) => m.DeliveriesScreen));
