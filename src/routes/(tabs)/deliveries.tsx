import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/delivery/DeliveriesScreen').then((m) => m.DeliveriesScreen));
