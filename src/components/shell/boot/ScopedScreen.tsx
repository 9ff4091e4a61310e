import type { ReactElement } from 'react';
import { View } from 'react-native';

import { useInView } from '@/core/data/useInView';
import { scopeOf, useAuthStore } from '@/core/session/authStore';
import { useKioskLock } from '@/core/session/kioskLock';

/**
 * Groups, whose screens each have a scope of their own, and the places where people sign in: a session that begins or
 * ends there must not end what they are doing.
 */
const UNSCOPED = ['(tabs)', '(auth)', 'index', 'landing', 'onboarding-info', 'continue', 'join', 'care-station'];

/** For the `screenLayout` of a navigator: what a screen shows belongs to one person, facility and environment. */
export const scopedScreen = ({ route, children }: { route: { name: string }; children: ReactElement }) =>
  UNSCOPED.includes(route.name) ? children : <ScopedScreen>{children}</ScopedScreen>;

/** Starts its content over with another scope, and shows none of it to somebody who isn't signed in. */
function ScopedScreen({ children }: { children: ReactElement }) {
  const scope = useAuthStore(scopeOf);
  const { focused } = useInView();
  // The guard sends a kiosk back only once the screen has been drawn, with whatever the device remembers of it.
  const isKiosk = useKioskLock(({ isLocked }) => isLocked);
  // In a browser a tab that was left only lies underneath: the keyboard would still reach its buttons.
  const whenLeft = { inert: !focused };
  return (
    scope && (
      <View key={scope} {...whenLeft} style={{ flex: 1, display: isKiosk ? 'none' : 'flex' }}>
        {children}
      </View>
    )
  );
}
