import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/sla/BoardScreen').then((m) => m.BoardScreen));
