import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/shell/home/HomeScreen').then((m) => m.HomeScreen));
