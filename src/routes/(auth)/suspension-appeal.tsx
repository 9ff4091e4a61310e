import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/auth/sign-in/ProSuspensionAppealScreen').then((m) => m.ProSuspensionAppealScreen),
);
