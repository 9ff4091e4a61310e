import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/auth/welcome/ProFacilityOnboardingInfoScreen').then((m) => m.ProFacilityOnboardingInfoScreen),
);
