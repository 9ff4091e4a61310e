import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/delivery/rider/HistoryScreen').then((m) => m.HistoryScreen));
