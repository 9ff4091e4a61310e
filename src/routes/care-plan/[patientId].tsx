import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/inpatient/care-plan/CarePlanScreen').then((m) => m.CarePlanScreen));
