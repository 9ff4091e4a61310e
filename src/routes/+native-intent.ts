import { resolveIncomingAppRoute } from '@/core/rules/incomingRoute';
import { isKioskLocked } from '@/core/session/kioskLock';

/** Every link that reaches the app from outside opens what this makes of it; in a kiosk, nothing. */
export const redirectSystemPath = ({ path }: { path: string }) =>
  isKioskLocked() ? '' : resolveIncomingAppRoute(path, 'pro');
