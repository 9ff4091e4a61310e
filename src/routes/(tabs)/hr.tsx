import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/hr/HrTab').then((m) => m.HrTab));
