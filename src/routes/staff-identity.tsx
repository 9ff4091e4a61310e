import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/account/credentials/StaffIdentityScreen').then((m) => m.StaffIdentityScreen),
);
