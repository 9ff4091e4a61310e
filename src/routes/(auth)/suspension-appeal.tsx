import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/auth/sign-in/ProSuspensionAppealScreen').then((m) => m.ProSuspensionAppealScreen),
);
