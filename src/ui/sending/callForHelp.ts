import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';

/**
 * How an action words the failure of a call for help, whose endpoint takes `helpCall`: whoever gets no answer must know at
 * once not to rely on it, and whom to turn to.
 *
 *     run('escalate', send, { ok: 'Escalated', ...callForHelp('Call the doctor directly.', 'Could not escalate') });
 */
export const callForHelp = (otherWay: string, fail?: string) => ({
  word: (failure: unknown) =>
    isAmbiguousApiFailure(failure) ? `No answer came: don't rely on it. ${otherWay}` : getErrorMessage(failure, fail),
});
