import type { Href } from 'expo-router';

import { signOutTo } from '@/components/shell/gates/signOut';
import { Button } from '@/ui/Button';

import { GoTo } from './GoTo';

/** For who is signed in and was asked to register: the one or the other. */
export const SignOutFirst = ({ registration }: { registration: Href }) => (
  <>
    <Button label="Sign Out & Continue Registration" onPress={() => void signOutTo(registration)} />
    <GoTo label="Return to Dashboard" href="/(tabs)" variant="outline" />
  </>
);
