import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/inpatient/roster/RoundsScreen').then((m) => m.RoundsScreen));
