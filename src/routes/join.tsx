import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/ProContinueScreen').then((m) => m.ProContinueScreen));
