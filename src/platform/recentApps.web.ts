import type * as native from './recentApps';

export const staysInSight: typeof native.staysInSight = true;
