import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/auth/ProSuspensionAppealScreen').then((m) => m.ProSuspensionAppealScreen),
);
