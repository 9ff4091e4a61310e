import type * as native from './haptics';

const still = async () => {};

export const deviceHaptics: typeof native.deviceHaptics = {
  select: still,
  light: still,
  medium: still,
  heavy: still,
  success: still,
  warning: still,
  error: still,
};
