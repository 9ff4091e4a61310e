import { Fragment, type ReactElement, useEffect, useState } from 'react';
import { View } from 'react-native';

import { useInView } from '@/core/data/useInView';
import { authStore, scopeOf, useAuthStore } from '@/core/session/authStore';
import { useKioskLock } from '@/core/session/kioskLock';

/**
 * Groups, whose screens each have a scope of their own, and the places where people sign in: a session that begins or
 * ends there must not end what they are doing.
 */
const UNSCOPED = ['(tabs)', '(auth)', 'index', 'landing', 'onboarding-info', 'continue', 'join'];

interface ScreenLayout {
  route: { name: string };
  navigation: { replaceParams: (params: object) => void };
  children: ReactElement;
}

/** For the `screenLayout` of a navigator: what a screen shows belongs to one person, facility and environment. */
export function scopedScreen({ route, navigation, children }: ScreenLayout) {
  if (UNSCOPED.includes(route.name)) return children;
  if (route.name !== 'care-station') return <ScopedScreen>{children}</ScopedScreen>;
  return <StationScope navigation={navigation}>{children}</StationScope>;
}

/**
 * A patient at the care station stays while staff sign in and out on it. But what one person began in one place is not
 * for another person or place: the station then starts over, without the patient whom its address names.
 */
function StationScope({ navigation, children }: Pick<ScreenLayout, 'navigation' | 'children'>) {
  const [turn, setTurn] = useState(0);
  useEffect(() => {
    const scopeNow = () => scopeOf(authStore.getState());
    let former = scopeNow();
    return authStore.subscribe(() => {
      const scope = scopeNow();
      if (!scope) {
        // Where one session takes the place of another, nobody is signed in for a moment.
        setTimeout(() => (former = scopeNow()));
        return;
      }
      const isAnother = former !== undefined && scope !== former;
      former = scope;
      if (!isAnother) return;
      navigation.replaceParams({});
      setTurn((last) => last + 1);
    });
  }, [navigation]);
  return <Fragment key={turn}>{children}</Fragment>;
}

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
