import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/it/ItOpsTab').then((m) => m.ItOpsTab));
