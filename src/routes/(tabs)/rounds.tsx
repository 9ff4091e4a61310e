import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/inpatient/roster/RoundsScreen').then((m) => m.RoundsScreen));
