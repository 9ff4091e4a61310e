import { fieldsOf, isRecord } from '@/core/base/readers';

import type { Attempt } from './unanswered';

export const GENERIC_ERROR_MESSAGE = 'Something went wrong. Please try again.';

/** Said of a write that may have been carried out. */
export const NO_ANSWER_MESSAGE = 'No answer came. It may have arrived: look before you send it again.';

/** The one error of API calls. `status` is 0 when no answer came. */
export class ApiError extends Error {
  override name = 'ApiError';
  /** Of a write that may have arrived: for whoever has it in hand. */
  attempt?: Attempt;

  constructor(
    readonly status: number,
    message: string,
    readonly code?: string,
    readonly data?: unknown,
    /** A refusal that says nothing about the session: its token could not be renewed just now, but may be soon. */
    readonly passing = false,
  ) {
    super(message);
  }
}

const filled = (value: unknown): value is string => typeof value === 'string' && value !== '';
const inner = (value: unknown, field: string): unknown => fieldsOf(value)[field];

/** Message and code of a refusal's body. */
export function extractError(body: unknown, fallback?: string): { message: string; code?: string } {
  const otherwise = fallback || GENERIC_ERROR_MESSAGE;
  if (!isRecord(body)) return { message: otherwise };
  const { error, message, code } = body;
  const codeOf = (value: unknown) => (value ? { code: String(value) } : {});
  if (isRecord(error)) {
    return { message: [error.message, message].find(filled) ?? otherwise, ...codeOf(error.code || code) };
  }
  const text = [error, message].find(filled);
  return text ? { message: text, ...codeOf(code) } : { message: otherwise };
}

/** What to show a person of any thrown value; `noAnswer` in place of the general sentence where nobody has answered. */
export function getErrorMessage(failure: unknown, fallback?: string, noAnswer?: string): string {
  const otherwise = fallback || GENERIC_ERROR_MESSAGE;
  if (noAnswer && (hasStatus(failure, 0) || inner(failure, 'message') === NO_ANSWER_MESSAGE)) return noAnswer;
  // The generic sentence stands where the server had no words: the screen's own say more.
  if (failure instanceof Error)
    return failure.message === GENERIC_ERROR_MESSAGE ? otherwise : failure.message || otherwise;
  if (filled(failure)) return failure;
  return (
    [inner(failure, 'message'), inner(failure, 'error'), inner(inner(failure, 'error'), 'message')].find(filled) ??
    otherwise
  );
}

export function getErrorCode(failure: unknown): string | undefined {
  if (failure instanceof ApiError) return failure.code;
  const answer = inner(inner(failure, 'response'), 'data');
  return [failure, inner(failure, 'error'), inner(failure, 'data'), answer, inner(answer, 'error')]
    .map((place) => inner(place, 'code'))
    .find(filled);
}

/** Whether the server answered with one of these statuses. */
export const hasStatus = (failure: unknown, ...statuses: number[]): boolean =>
  failure instanceof ApiError && statuses.includes(failure.status);

/** Whether the deployment lacks the feature that was asked for. */
export const isSwitchedOff = (failure: unknown): boolean =>
  failure instanceof ApiError && (failure.code === 'FEATURE_DISABLED' || failure.status === 503);

/**
 * Whether a failed write may have been carried out: no answer came, or one by which a gateway may refuse what has reached
 * the server. `hasStatus(failure, 0)` tells the former alone. What failed before anything was sent is neither.
 */
export function isAmbiguousApiFailure(failure: unknown): boolean {
  const status = [inner(failure, 'status'), inner(inner(failure, 'response'), 'status')].find(
    (value) => typeof value === 'number',
  );
  return status !== undefined && (status <= 0 || status === 408 || status === 429 || status >= 500);
}

/** Whether the server said no, be it with a status that says yes: nothing was carried out. */
export const isRefusal = (failure: unknown): failure is ApiError =>
  failure instanceof ApiError && !failure.passing && !isAmbiguousApiFailure(failure);

/** Whether nobody knows yet what has become of a write. */
export const leavesOpen = (failure: unknown): boolean => failure instanceof ApiError && !isRefusal(failure);

/** The write behind such a failure: whoever has it in hand says how long it is the same. */
export const attemptOf = (failure: unknown): Attempt | undefined =>
  failure instanceof ApiError ? failure.attempt : undefined;
