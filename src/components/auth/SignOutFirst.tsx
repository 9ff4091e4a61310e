import type { Href } from 'expo-router';

import { signOutTo } from '@/components/shell/gates/signOut';
import { Button } from '@/ui/Button';

import { GoTo } from './GoTo';

interface SignOutFirstProps {
  next: Href;
  isRegistration?: boolean;
}

/** For who is signed in and was asked to go on as somebody else: the one or the other. */
export const SignOutFirst = ({ next, isRegistration }: SignOutFirstProps) => (
  <>
    <Button
      label={isRegistration ? 'Sign Out & Continue Registration' : 'Sign Out & Continue'}
      onPress={() => void signOutTo(next)}
    />
    <GoTo label="Return to Dashboard" href="/(tabs)" variant="outline" />
  </>
);
