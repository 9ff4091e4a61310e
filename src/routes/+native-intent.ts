import { startHref } from '@/components/shell/boot/landingHref';
import { resolveIncomingAppRoute } from '@/core/rules/incomingRoute';
import { isKioskLocked } from '@/core/session/kioskLock';
import { wake } from '@/core/session/wake';

interface Link {
  path: string;
  /** The app starts with it. */
  initial?: boolean;
}

/** Every link that reaches the app from outside opens what this makes of it; in a kiosk, nothing. */
export const redirectSystemPath = ({ path, initial }: Link): string | Promise<string> =>
  // Before it is known who uses the device, the app would start in one place and go on to another.
  initial ? wake().then(() => (!BARE.test(path) && placeOf(path)) || startHref()) : placeOf(path);

const placeOf = (path: string): string => (isKioskLocked() ? '' : resolveIncomingAppRoute(path, 'pro'));

/** Leads to the app and to no place in it, as its icon does. */
const BARE = /^([\w-]+:\/\/)?\/?$/;
