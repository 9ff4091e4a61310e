import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/auth/joining/ProActivateScreen').then((m) => m.ProActivateScreen));
