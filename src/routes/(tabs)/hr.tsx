import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/hr/HrTab').then((m) => m.HrTab));
