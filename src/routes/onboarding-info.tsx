import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/auth/ProFacilityOnboardingInfoScreen').then((m) => m.ProFacilityOnboardingInfoScreen),
);
