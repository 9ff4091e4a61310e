import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/inpatient/ward/WardScreen').then((m) => m.WardScreen));
