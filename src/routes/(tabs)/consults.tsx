import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/queue/consults/ConsultsScreen').then((m) => m.ConsultsScreen));
