import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/inpatient/ward/WardScreen').then((m) => m.WardScreen));
