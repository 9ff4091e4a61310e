import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/account/permissions/StaffPermissionsScreen').then((m) => m.StaffPermissionsScreen),
);
