import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/rota/ShiftsScreen').then((m) => m.ShiftsScreen));
