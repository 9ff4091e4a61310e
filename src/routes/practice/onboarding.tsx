import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/onboarding/PracticeOnboardingScreen').then((m) => m.PracticeOnboardingScreen),
);
