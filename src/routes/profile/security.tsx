import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/account/ProSecurityScreen').then((m) => m.ProSecurityScreen));
