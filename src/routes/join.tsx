import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/auth/joining/ProContinueScreen').then((m) => m.ProContinueScreen));
