import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/MfaSetupScreen').then((m) => m.MfaSetupScreen));
