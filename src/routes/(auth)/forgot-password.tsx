import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/ForgotPasswordScreen').then((m) => m.ForgotPasswordScreen));
