import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/inpatient/resident/ResidentChart').then((m) => m.ResidentChart));
