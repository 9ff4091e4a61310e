import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/it/ItOpsTab').then((m) => m.ItOpsTab));
