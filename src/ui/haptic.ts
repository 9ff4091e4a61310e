import { deviceHaptics } from '@/platform/haptics';

/** Runs and forgets: a device that can't buzz, or won't now, is no matter for the caller. */
function safe(ask: () => Promise<void>) {
  return () => {
    try {
      ask().catch(() => {});
    } catch {
      // Raised at once instead of later: no matter either.
    }
  };
}

export const haptic = {
  /** The person picks a choice. */
  select: safe(deviceHaptics.select),
  /** A quick action starts. */
  light: safe(deviceHaptics.light),
  /** A step of a longer flow is done. */
  medium: safe(deviceHaptics.medium),
  /** Before a call is placed. */
  heavy: safe(deviceHaptics.heavy),
  success: safe(deviceHaptics.success),
  warning: safe(deviceHaptics.warning),
  error: safe(deviceHaptics.error),
};
