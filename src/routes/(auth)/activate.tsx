import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/ProActivateScreen').then((m) => m.ProActivateScreen));
