import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';

/** How money that was sent without an answer is told of: whoever pays again pays twice. */
export const mayBeRecorded = (where: string, fail: string) => ({
  word: (failure: unknown) =>
    isAmbiguousApiFailure(failure)
      ? `This may have been recorded. Check ${where} before trying again.`
      : getErrorMessage(failure, fail),
});
