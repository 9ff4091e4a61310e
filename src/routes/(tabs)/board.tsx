import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/sla/BoardScreen').then((m) => m.BoardScreen));
