import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/hub/CentralQueueScreen').then((m) => m.CentralQueueScreen));
