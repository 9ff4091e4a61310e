import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/account/credentials/StaffIdentityScreen').then((m) => m.StaffIdentityScreen),
);
