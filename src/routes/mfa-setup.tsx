import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/auth/second-factor/MfaSetupScreen').then((m) => m.MfaSetupScreen));
