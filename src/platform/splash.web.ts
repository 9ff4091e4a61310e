import type * as native from './splash';

/** A browser has none. */
export const splash: typeof native.splash = { hold: () => {}, hide: () => {} };
