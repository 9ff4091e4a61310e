import { resolveIncomingAppRoute } from '@/core/rules/incomingRoute';

/** Every link that reaches the app from outside opens what this makes of it. */
export const redirectSystemPath = ({ path }: { path: string }) => resolveIncomingAppRoute(path, 'pro');
