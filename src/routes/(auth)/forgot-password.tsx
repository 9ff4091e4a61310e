import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/auth/recovery/ForgotPasswordScreen').then((m) => m.ForgotPasswordScreen),
);
