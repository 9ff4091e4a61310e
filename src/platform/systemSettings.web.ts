import type * as native from './systemSettings';

/** A browser's settings are out of a page's reach. */
export const openSystemSettings: typeof native.openSystemSettings = async () => {};
