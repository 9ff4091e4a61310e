import { NotBuiltYet } from '@/components/shell/NotBuiltYet';

export default function PracticeOnboardingScreen() {
  return <NotBuiltYet name="Practice onboarding" />;
}
