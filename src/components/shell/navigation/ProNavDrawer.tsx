import { usePathname } from 'expo-router';
import { useEffect, useState } from 'react';

import { centralRouteRole } from '@/core/rules/central/centralHub';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { part } from '@/ui/screens/lazyScreen';

import { useHats } from '../appointments/useHats';
import { closeProNavDrawer, useDrawerStore } from './drawerStore';

const ProNavPanel = part(() => import('./ProNavPanel').then((m) => m.ProNavPanel));

/** The signed-in person's side menu, which slides in over the whole app. */
export function ProNavDrawer() {
  const userId = useAuthStore(({ user }) => userIdOf(user));
  return <Drawer key={userId} />;
}

function Drawer() {
  const isOpen = useDrawerStore((drawer) => drawer.isOpen);
  const [isShown, setShown] = useState(false);
  const user = useAuthStore((session) => session.user);
  const pathname = usePathname();
  const hats = useHats(isOpen);

  // Whoever leaves a place leaves its menu.
  useEffect(() => closeProNavDrawer, [pathname]);

  // What the person folded stays so until they are somewhere else, or someone else.
  const place = [centralRouteRole(user), user?.facilityId, pathname].join(':');
  const [overrides, fold] = useState<Record<string, boolean>>({});
  useEffect(() => () => fold({}), [place]);

  if (isOpen && !isShown) setShown(true);
  return (
    isShown && <ProNavPanel isOpen={isOpen} onGone={() => setShown(false)} hats={hats} folding={{ overrides, fold }} />
  );
}
