import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/hub/CentralHomeScreen').then((m) => m.CentralHomeScreen));
