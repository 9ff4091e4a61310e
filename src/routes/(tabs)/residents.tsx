import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/inpatient/ward/InpatientRoster').then((m) => m.ResidentsScreen));
