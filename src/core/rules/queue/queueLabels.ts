import { inWords, labelOf } from '../words';

const CLAIM_BLOCKED = {
  assigned_to_you: 'Already yours',
  already_claimed: 'Claimed by another clinician',
  in_consultation: 'Consultation in progress',
  intake_in_progress: 'Intake still in progress',
};

/** Why a patient in the queue can't be claimed; nothing when the server gives no reason. */
export const claimBlockedLabel = (code?: string | null): string | null =>
  code ? labelOf(CLAIM_BLOCKED, code, `Not claimable (${inWords(code)})`) : null;

export const DECLINE_OUTCOMES = [
  'no_show',
  'cannot_reach',
  'not_suitable',
  'duplicate',
  'patient_request',
  'other',
] as const;

export type DeclineOutcome = (typeof DECLINE_OUTCOMES)[number];

export const DECLINE_OUTCOME_LABELS: Record<DeclineOutcome, string> = {
  no_show: 'Patient did not show',
  cannot_reach: "Can't reach the patient",
  not_suitable: 'Not suitable for telehealth',
  duplicate: 'Duplicate request',
  patient_request: 'Patient asked to cancel',
  other: 'Other',
};
