import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/broadcast/BroadcastScreen').then((m) => m.BroadcastScreen));
