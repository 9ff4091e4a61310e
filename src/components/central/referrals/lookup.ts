/** How support finds a referral for a caller, and what it may tell of it. */
import { onlyDigits } from '@/core/rules/typed';
import { inWords, labelOf } from '@/core/rules/words';

import type { Referral } from './referrals';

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
