import { type Href, router, useSegments } from 'expo-router';
import { useEffect, useRef } from 'react';

import { useCareStationStore } from '@/core/api/careStation';
import { useAuthStore, useIsSignedIn } from '@/core/session/authStore';
import { useKioskLock } from '@/core/session/kioskLock';
import { consumePostAuthRedirect } from '@/core/session/redirect';
import { userIdOf } from '@/core/session/sessionUser';
import { toast } from '@/ui/toast';

import { moveTo } from '../navigation/moveTo';
import { landingHref } from './landingHref';
import { guardRoute } from './routeGuard';

/** Takes people where they may be, whenever they, the device or the route on show have changed. */
export function useRouteGuard(isReady: boolean): void {
  const [place, subPlace] = useSegments() as string[];
  const isSignedIn = useIsSignedIn();
  const user = useAuthStore((session) => session.user);
  const isStation = useCareStationStore(({ stationToken }) => Boolean(stationToken));
  const isKiosk = useKioskLock(({ isLocked }) => isLocked);
  const page = place === '(auth)' ? subPlace : undefined;
  const isSessionKnown = useAuthStore(({ hydrated }) => hydrated);
  const isDeviceKnown = useCareStationStore(({ hydrated }) => hydrated);
  const isOn = isReady && isSessionKnown && isDeviceKnown;

  const isAtWork = useRef(false);

  useEffect(() => {
    if (!isOn) return;
    const destination = guardRoute({ place, page, isSignedIn, user, isStation, isKiosk });
    if (!isSignedIn || !destination) isAtWork.current = isSignedIn;
    if (!destination) return;
    // Whoever has changed the session may be on their way already: only where they end up is judged.
    const timer = setTimeout(() => {
      if (user?.role === 'patient') {
        void useAuthStore.getState().logout();
        toast.error(FOR_STAFF);
      }
      // A link to an entrance was opened over the screens of somebody who needs none.
      if (destination === 'work' && isAtWork.current) return router.replace('/(tabs)');
      moveTo(
        destination === 'work'
          ? ((consumePostAuthRedirect(userIdOf(user)) as Href | null) ?? landingHref())
          : destination,
      );
    });
    return () => clearTimeout(timer);
  }, [isOn, place, page, isSignedIn, user, isStation, isKiosk]);
}

const FOR_STAFF =
  'This is the Quenmara Pro app for healthcare staff. Please download the Quenmara patient app to access your health records.';
