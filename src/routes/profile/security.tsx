import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/account/security/ProSecurityScreen').then((m) => m.ProSecurityScreen));
