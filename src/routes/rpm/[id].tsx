import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/monitoring/RpmDetail').then((m) => m.RpmDetail));
