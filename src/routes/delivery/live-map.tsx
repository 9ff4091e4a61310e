import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/delivery/dispatch/LiveMapScreen').then((m) => m.LiveMapScreen));
