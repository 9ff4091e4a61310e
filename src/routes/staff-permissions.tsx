import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/account/permissions/StaffPermissionsScreen').then((m) => m.StaffPermissionsScreen),
);
