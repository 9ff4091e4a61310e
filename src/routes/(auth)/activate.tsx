import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/joining/ProActivateScreen').then((m) => m.ProActivateScreen));
