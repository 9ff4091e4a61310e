import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/rota/ShiftsScreen').then((m) => m.ShiftsScreen));
