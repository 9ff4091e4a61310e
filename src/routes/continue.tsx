import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/joining/ProContinueScreen').then((m) => m.ProContinueScreen));
