import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/broadcast/BroadcastScreen').then((m) => m.BroadcastScreen));
