import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/monitoring/RpmDetail').then((m) => m.RpmDetail));
