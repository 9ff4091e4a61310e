import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/ops/AdminOpsScreen').then((m) => m.AdminOpsScreen));
