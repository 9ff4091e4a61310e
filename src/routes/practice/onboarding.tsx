import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/onboarding/PracticeOnboardingScreen').then((m) => m.PracticeOnboardingScreen),
);
