import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/queue/consults/ConsultsScreen').then((m) => m.ConsultsScreen));
