import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/auth/recovery/ForgotPasswordScreen').then((m) => m.ForgotPasswordScreen),
);
