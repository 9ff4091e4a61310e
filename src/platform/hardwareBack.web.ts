import type * as native from './hardwareBack';

/** A browser's back button belongs to its history. */
export const onHardwareBack: typeof native.onHardwareBack = () => () => {};

/** There, back leads to a copy of the page on show, and each time a new copy takes its place. */
export const blockBack: typeof native.blockBack = () => {
  // A test has no history.
  const stay = () => globalThis.history?.pushState(history.state, '');
  stay();
  globalThis.addEventListener?.('popstate', stay);
  return () => globalThis.removeEventListener?.('popstate', stay);
};
