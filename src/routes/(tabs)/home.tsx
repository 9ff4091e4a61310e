import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/shell/HomeScreen').then((m) => m.HomeScreen));
