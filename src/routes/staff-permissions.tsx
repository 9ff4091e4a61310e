import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/account/StaffPermissionsScreen').then((m) => m.StaffPermissionsScreen),
);
