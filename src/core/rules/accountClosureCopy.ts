/*
 * Holds the texts about closing an account and turns a request's status into a label with a
 * detail. The table is built once, when the module loads, and the contact address is written into
 * the rights text at that moment, so a later change of the setting doesn't reach it. An unset or
 * empty setting gives the default address. The texts describe what happens to data, sign-in and
 * the device, but nothing here carries any of it out: a change to that behaviour needs its
 * sentence changed here too. Object.freeze guards the top level, while the nested statuses are
 * read-only by type.
 */
import { labelOf } from './words';

/** Where the Data Protection Officer is reached; a deployment sets its own. */
const PRIVACY_EMAIL = process.env.EXPO_PUBLIC_PRIVACY_EMAIL || 'dpo@quenmara.example';

/** The words for closing an account and deleting its data, the same in every app of the platform. */
export const accountClosureCopy = Object.freeze({
  schemaVersion: 1,
  copyVersion: '2026-07-28.1',
  actionLabel: 'Request account closure and data deletion',
  shortActionLabel: 'Close account',
  overview:
    'We close your login and review the personal data we hold about you. Data that is no longer needed, or that we have no lawful basis to keep, is deleted.',
  retention:
    'Medical, prescription, dispensing, payment, safety, consent, security and audit records may be kept under restricted access where care, the law, safety or a dispute requires it.',
  outcome:
    'At the end we tell you what was erased, what was kept, why and for how long, and which rights you still have.',
  activeCare:
    'While care is in progress, or a dependent profile needs attention, your request waits on a safety hold. Care is never cancelled silently.',
  dependants:
    'Before an account that manages a dependent profile can close, that profile must get its own account, move to a verified guardian or be settled in another way.',
  pseudonymisation:
    'Data that carries a code in place of your name is still personal data. We call data anonymous only when it can no longer reasonably be traced back to you.',
  rights: `After closure you keep your rights over the data we retain. To use them, write to our Data Protection Officer at ${PRIVACY_EMAIL}.`,
  export: 'Before closure you can ask for a copy of the supported sections of your record in a machine-readable form.',
  identityVerification:
    'We ask for your current password to confirm that the request is yours. It is not stored with the request.',
  failClosed:
    'A kind of data without an approved decision on keeping it is neither erased nor kept by default. The request stays open until that decision is recorded.',
  processorReconciliation:
    'Everyone who received or processes your data for us must confirm, with evidence, what they did with it before the request can be completed.',
  offlineAction:
    'Closing an account and using your privacy rights need a secure network connection. They are never saved to be sent later.',
  statusUnavailable:
    'We could not load the status of your request. This does not tell whether a request exists. Please try again.',
  postClosurePortal:
    'The privacy-rights portal does not reopen your account. It gives you a session for your receipts and for requests about data we retain, and for nothing else.',
  receipt:
    'Your verified receipt shows the outcome for each kind of data, the reason and period for what was kept, and your continuing rights.',
  terminalPurge:
    'When your login is closed, this app removes from the device your sign-in tokens, saved health data, actions waiting to be sent, push registration, notifications and biometric login data.',
  statuses: {
    requested: {
      label: 'Request received',
      detail: 'Your request channel and identity evidence are awaiting privacy review.',
    },
    identity_verified: {
      label: 'Identity verified',
      detail: 'Your recent re-authentication is recorded and the privacy review can begin.',
    },
    under_review: {
      label: 'Privacy review in progress',
      detail: 'Privacy operations are reviewing care safety and the authorized decision for each data category.',
    },
    care_hold: {
      label: 'Care-safety hold',
      detail:
        'At least one care or dependent workflow must be safely handed over or resolved. The underlying care has not been silently cancelled.',
    },
    approved: {
      label: 'Closure approved',
      detail: 'The safety review and authorized dataset decisions are complete. Cancellation is no longer available.',
    },
    processing: {
      label: 'Closure processing',
      detail:
        'Access teardown, eligible-data processing, recipient reconciliation, and evidence checks are in progress.',
    },
    partially_completed: {
      label: 'Reconciliation needs attention',
      detail:
        'A required worker or recipient step has not completed. The case cannot be marked complete until it is reconciled.',
    },
    completed: {
      label: 'Account closed',
      detail:
        'Reusable login access is closed. Your receipt records the verified outcome for each data category and your continuing rights.',
    },
    denied: {
      label: 'Request not approved',
      detail:
        'Privacy operations did not approve this case. Review the recorded reason or contact the Data Protection Officer.',
    },
    cancelled: {
      label: 'Request cancelled',
      detail: 'This closure request was cancelled before approval. Your account remains active.',
    },
  },
} as const);

/**
 * Stands in for a status that has no entry under statuses. 'completed' has one and reads "Account
 * closed"; 'paused' has none and reads "Deletion request in progress". The wording claims neither
 * success nor refusal, so a state added on the server can't make an older app tell someone that
 * the account is closed. A new state that deserves its own words needs an entry in the table,
 * under the exact status text. Label and detail are given together, so callers can show both
 * without checking for a gap.
 */
const UNDER_WAY = {
  label: 'Deletion request in progress',
  detail: 'Your verified account-closure request is being processed.',
};

/** What to say of a closure request, also in a state that this app doesn't know yet. */
export const closureStatusCopy = (status: unknown): { label: string; detail: string } =>
  labelOf(accountClosureCopy.statuses, status, UNDER_WAY);
