import { labelOf } from '../words';

const LABELS = { submitted: 'Submitted', acknowledged: 'Acknowledged', resolved: 'Resolved' };

export type NurseCallStatus = keyof typeof LABELS;

export const mapNurseCallStatus = (status: unknown): NurseCallStatus | null =>
  status === 'submitted' || status === 'acknowledged' || status === 'resolved' ? status : null;

export const nurseCallStatusLabel = (status: unknown): string => labelOf(LABELS, status, 'Unavailable');

/** What the control that raises a call can offer, given the latest call. */
export function nurseCallActionState(
  status: unknown,
  isSending: boolean,
  hasFailed: boolean,
  { accessError = false, stale = false } = {},
) {
  if (accessError) return 'access-error';
  if (stale) return 'stale';
  if (status === 'resolved') return 'resolved';
  if (mapNurseCallStatus(status)) return 'active';
  if (isSending) return 'submitting';
  return hasFailed ? 'retry' : 'idle';
}

/** A call that is sent again goes under its former key, so that the ward is called once. */
export const nurseCallAttemptKey = (held: string | null | undefined, isFresh: boolean, newKey: () => string): string =>
  isFresh || !held ? newKey() : held;

export const nurseCallAttemptKeyAfterCancel = (held: string | null | undefined, keeps: boolean): string | null =>
  (keeps && held) || null;
