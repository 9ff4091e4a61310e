import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/second-factor/MfaSetupScreen').then((m) => m.MfaSetupScreen));
