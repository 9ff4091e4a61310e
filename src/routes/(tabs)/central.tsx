import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/hub/CentralHomeScreen').then((m) => m.CentralHomeScreen));
