import type * as native from './biometrics';

/** A browser has none to offer. */
export const biometrics: typeof native.biometrics = {
  hasHardware: async () => false,
  isEnrolled: async () => false,
  kinds: async () => [],
  confirm: async () => false,
};
