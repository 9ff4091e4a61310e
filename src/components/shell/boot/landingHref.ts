import { centralRouteRole } from '@/core/rules/central/centralHub';
import { landingFor } from '@/core/rules/roles';
import { useAuthStore } from '@/core/session/authStore';
import { type CareCapabilities, effectiveModes, useCareMode } from '@/core/session/careMode';
import { isKioskLocked } from '@/core/session/kioskLock';
import type { SessionUser } from '@/core/session/sessionUser';

const hrefFor = (user: SessionUser | null, capabilities: CareCapabilities | null) => {
  const tab = landingFor(centralRouteRole(user), effectiveModes(capabilities), { facilityType: user?.facilityType });
  return `/(tabs)/${tab}` as const;
};

/** The tab on which the signed-in person starts. */
export const landingHref = () => hrefFor(useAuthStore.getState().user, useCareMode.getState().capabilities);

export function useLandingHref() {
  const user = useAuthStore((session) => session.user);
  const capabilities = useCareMode((modes) => modes.capabilities);
  return hrefFor(user, capabilities);
}

/** Where the app starts for who uses this device. */
export function startHref(): string {
  if (isKioskLocked()) return '/care-station';
  return useAuthStore.getState().status === 'authenticated' ? landingHref() : '/landing';
}
