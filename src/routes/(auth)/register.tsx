import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/auth/joining/ProRegistrationScreen').then((m) => m.ProRegistrationScreen),
);
