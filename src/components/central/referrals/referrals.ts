/** Patients sent from one facility to another, or to whichever takes them up. */
import { listOf } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { onlyDigits } from '@/core/rules/typed';
import { inWords, labelOf } from '@/core/rules/words';

export interface Referral {
  id: string;
  reference: string;
  patientName: string;
  fromFacilityName: string;
  toFacilityName: string;
  openReferral: boolean;
  specialty: string;
  urgency: string;
  reason: string;
  clinicalSummary: string;
  status: string;
  trackingStatus: string;
  isAutoAccepted: boolean;
  createdAt?: number;
  sentAt?: number;
  acceptedAt?: number;
  completedAt?: number;
  updatedAt?: number;
}

export const readReferrals = (answer: unknown): Referral[] =>
  rowsOf(listOf(answer, 'data'), (referral) => ({
    id: wordOf(referral.referralId),
    reference: wordOf(referral.reference),
    patientName: wordOf(referral.patientName),
    fromFacilityName: wordOf(referral.fromFacilityName),
    toFacilityName: wordOf(referral.toFacilityName),
    openReferral: referral.openReferral === true,
    specialty: wordOf(referral.specialty),
    urgency: wordOf(referral.urgency),
    reason: wordOf(referral.reason),
    clinicalSummary: wordOf(referral.clinicalSummary),
    status: wordOf(referral.status),
    trackingStatus: wordOf(referral.trackingStatus),
    isAutoAccepted: referral.acceptedMode === 'auto',
    createdAt: timeOf(referral.createdAt),
    sentAt: timeOf(referral.sentAt, referral.createdAt),
    acceptedAt: timeOf(referral.acceptedAt),
    completedAt: timeOf(referral.completedAt),
    updatedAt: timeOf(referral.updatedAt),
  }));

export const awaitsReceiver = ({ status }: Referral): boolean =>
  ['sent', 'received', 'pending', 'open'].includes(status);

const STATUS_TEXTS = {
  sent: 'Waiting for the receiving facility',
  received: 'Waiting for the receiving facility',
  accepted: 'Accepted',
  scheduled: 'Visit booked',
  in_progress: 'In progress',
  completed: 'Completed',
  rejected: 'Declined',
  declined: 'Declined',
  cancelled: 'Cancelled',
  expired: 'Expired',
};

export const referralStatusText = ({ status, trackingStatus }: Pick<Referral, 'status' | 'trackingStatus'>): string =>
  labelOf(STATUS_TEXTS, status.toLowerCase(), inWords(trackingStatus) || 'Unknown');

export const REFERRAL_LOOKUP_ROLES = ['customer_service', 'cs_admin', 'support', 'admin', 'super_admin'];

export const referralsTabModeFor = (role = '') =>
  REFERRAL_LOOKUP_ROLES.includes(role) ? 'status_lookup' : 'marketplace';

export const LOOKUP_KIND_LABEL = { reference: 'Referral reference', mrn: 'Patient MRN', phone: 'Phone number' };

export type ReferralLookupKind = keyof typeof LOOKUP_KIND_LABEL;
export type ReferralLookupQuery = Partial<Record<ReferralLookupKind, string>>;

export function buildReferralLookupQuery(
  kind: ReferralLookupKind,
  typed = '',
): { query: ReferralLookupQuery; problem?: undefined } | { query?: undefined; problem: string } {
  const wanted = typed.trim();
  if (!wanted) return { problem: `Enter the ${LOOKUP_KIND_LABEL[kind].toLowerCase()}.` };
  if (wanted.length > 128) return { problem: 'That is too long. Check and try again.' };
  if (kind === 'phone' && onlyDigits(wanted).length < 7) return { problem: 'Enter the full phone number.' };
  return { query: { [kind]: kind === 'mrn' ? wanted.toUpperCase() : wanted } };
}
