import { Redirect, router, useFocusEffect } from 'expo-router';

import { useLandingHref } from '@/components/shell/boot/landingHref';
import { useTabBarInset } from '@/ui/screens/tabBarInset';

/** To work: to the person's first tab or, opened over another screen, back to that. */
export default function TabsIndex() {
  const href = useLandingHref();
  return useTabBarInset() ? <Redirect href={href} /> : <Back />;
}

function Back() {
  useFocusEffect(router.back);
  return null;
}
