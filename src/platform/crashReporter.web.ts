import type * as native from './crashReporter';

/** In a browser the console keeps what failed. */
export const crashReporter: typeof native.crashReporter = { enable: () => {}, record: () => {} };
