/** The home screen of the patients' app reads several things at once, and says one thing about all of them. */
import type { AccessErrorInfo } from '@/core/data/accessErrors';
import type { CachedQueryState } from '@/core/data/useCachedQuery';

type QueryState<Data> = Pick<
  CachedQueryState<Data>,
  'data' | 'loading' | 'error' | 'accessError' | 'stale' | 'lastUpdatedAt'
>;

/**
 * One read, reduced to what the screen needs. It can be passed to derivePatientHomeCareState in
 * place of the raw state, which is how a read gets its own check of the data.
 */
export interface PatientHomeCareQuery<Data = unknown> {
  data?: Data;
  usable: boolean;
  pendingInitial: boolean;
  /** It failed, or gave what can't be drawn. */
  unavailable: boolean;
  failed: boolean;
  /** What is shown is from an earlier load. */
  saved: boolean;
  lastUpdatedAt: number | null;
  accessError: AccessErrorInfo | null;
}

export interface PatientHomeCareState {
  presentation: 'access-error' | 'unavailable' | 'loading' | 'content';
  pendingInitial: boolean;
  showUnavailableNotice: boolean;
  hasSavedData: boolean;
  /** Of the oldest that is shown. */
  savedLastUpdatedAt: number | null;
  accessError: AccessErrorInfo | null;
}

export function derivePatientHomeCareQuery<Data>(
  { data, loading, error, accessError, stale, lastUpdatedAt }: QueryState<Data>,
  isUsable: (data: Data) => boolean = () => true,
): PatientHomeCareQuery<Data> {
  // Only undefined means that no answer came; null is an answer and goes to the check.
  const isGood = data !== undefined && isUsable(data);
  // A refusal hides even good data, so nothing from an earlier load shows once access is denied.
  const usable = isGood && !accessError;
  const isWanting = !isGood && !accessError;
  // Failure waits until loading has ended. Data that can't be used is a failure even without an
  // error.
  const failed = isWanting && !loading && (Boolean(error) || data !== undefined);
  // While a read loads again after an error, it is neither failed nor pending for the first time,
  // because pendingInitial needs the error to be null.
  return {
    data: usable ? data : undefined,
    usable,
    pendingInitial: isWanting && loading && error === null,
    unavailable: failed,
    failed,
    saved: usable && stale,
    lastUpdatedAt,
    accessError: accessError ?? null,
  };
}

export function derivePatientHomeCareState(
  states: readonly (QueryState<unknown> | PatientHomeCareQuery)[],
): PatientHomeCareState {
  // The field 'usable' tells a derived query from a raw state. Raw ones are derived with the
  // default check, which accepts whatever data is defined.
  const queries = states.map((state) => ('usable' in state ? state : derivePatientHomeCareQuery(state)));
  const accessError = queries.find((query) => query.accessError)?.accessError ?? null;
  const isUnavailable = !accessError && queries.some((query) => query.failed || query.unavailable);
  // Loading is told only while every read waits for its first answer; one that has data is enough
  // to show content. The length is checked because every() is true for an empty list.
  const pendingInitial =
    !accessError && !isUnavailable && queries.length > 0 && queries.every((query) => query.pendingInitial);
  const saved = queries.filter((query) => query.saved);
  // An empty array in flatMap drops a read without a time. Otherwise null would count as 0 in
  // Math.min and pass for the oldest.
  const savedTimes = saved.flatMap(({ lastUpdatedAt }) => lastUpdatedAt ?? []);
  const unrefused = isUnavailable ? 'unavailable' : pendingInitial ? 'loading' : 'content';
  return {
    presentation: accessError ? 'access-error' : unrefused,
    pendingInitial,
    showUnavailableNotice: isUnavailable,
    hasSavedData: saved.length > 0,
    savedLastUpdatedAt: savedTimes.length ? Math.min(...savedTimes) : null,
    accessError,
  };
}
