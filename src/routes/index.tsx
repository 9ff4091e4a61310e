import { Redirect, router } from 'expo-router';

import { useLandingHref } from '@/components/shell/boot/landingHref';
import { useIsSignedIn } from '@/core/session/authStore';

/** Shows nothing of its own: who isn't signed in is welcomed, everybody else starts on their first tab, or is there. */
export default function Index() {
  const isSignedIn = useIsSignedIn();
  const work = useLandingHref();
  if (!isSignedIn) return <Redirect href="/landing" />;
  return <Redirect href={router.canGoBack() ? '/(tabs)' : work} />;
}
