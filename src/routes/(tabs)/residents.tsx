import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/inpatient/roster/ResidentsScreen').then((m) => m.ResidentsScreen));
