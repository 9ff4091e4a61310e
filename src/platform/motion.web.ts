import type * as native from './motion';

export const motion: typeof native.motion = {
  nativeDriver: false,
  reduced: () => globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? true,
};
