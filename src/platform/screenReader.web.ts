import type * as native from './screenReader';

/** A browser's reader follows the keyboard's focus, which a modal layer takes by itself. */
export const readFrom: typeof native.readFrom = () => {};
