import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/inpatient/resident/ResidentChart').then((m) => m.ResidentChart));
