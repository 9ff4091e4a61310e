import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/ops/AdminOpsScreen').then((m) => m.AdminOpsScreen));
