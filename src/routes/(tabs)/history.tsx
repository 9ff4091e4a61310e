import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/delivery/rider/HistoryScreen').then((m) => m.HistoryScreen));
