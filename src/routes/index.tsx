import { Redirect } from 'expo-router';

import { useLandingHref } from '@/components/shell/boot/landingHref';
import { useIsSignedIn } from '@/core/session/authStore';

/** Shows nothing of its own: who isn't signed in is welcomed, everybody else starts on their first tab. */
export default function Index() {
  const isSignedIn = useIsSignedIn();
  const work = useLandingHref();
  return <Redirect href={isSignedIn ? work : '/landing'} />;
}
