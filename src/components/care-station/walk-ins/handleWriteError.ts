import { getErrorMessage, hasStatus } from '@/core/api/errors';
import { classifyAccessError, type AccessErrorInfo } from '@/core/data/accessErrors';

/** What is said of a failed write to a walk-in. A lasting refusal is also pinned to the screen. */
export function handleWriteError(failure: unknown, fallback: string, pin: (refusal: AccessErrorInfo) => void): string {
  const refusal = classifyAccessError(failure);
  if (refusal && !refusal.silent) {
    pin(refusal);
    return refusal.message;
  }
  const isElsewhere = hasStatus(failure, 403);
  return isElsewhere ? 'This walk-in belongs to another facility' : getErrorMessage(failure, fallback);
}
