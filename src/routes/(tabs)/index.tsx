import { Redirect } from 'expo-router';

import { useLandingHref } from '@/components/shell/boot/landingHref';

export default function TabsIndex() {
  return <Redirect href={useLandingHref()} />;
}
