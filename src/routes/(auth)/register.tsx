import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/auth/joining/ProRegistrationScreen').then((m) => m.ProRegistrationScreen),
);
