import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/hub/CentralQueueScreen').then((m) => m.CentralQueueScreen));
