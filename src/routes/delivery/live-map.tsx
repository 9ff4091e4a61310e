import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/delivery/dispatch/LiveMapScreen').then((m) => m.LiveMapScreen));
