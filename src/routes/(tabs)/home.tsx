import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/shell/home/HomeScreen').then((m) => m.HomeScreen));
