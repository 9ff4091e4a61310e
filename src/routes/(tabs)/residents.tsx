import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/inpatient/roster/ResidentsScreen').then((m) => m.ResidentsScreen));
