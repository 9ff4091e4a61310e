import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/account/security/ProSecurityScreen').then((m) => m.ProSecurityScreen));
