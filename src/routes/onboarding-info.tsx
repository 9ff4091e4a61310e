import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/auth/welcome/ProFacilityOnboardingInfoScreen').then((m) => m.ProFacilityOnboardingInfoScreen),
);
