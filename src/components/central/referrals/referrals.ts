/** Patients sent from one facility to another, or to whichever takes them up. */
import { fieldsOf, listOf } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { statusIn } from '@/core/rules/statusIn';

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

export const awaitsReceiver = statusIn('sent', 'received', 'pending', 'open');

export type ReferralMarketplaceStats = ReturnType<typeof readMarketplaceStats>;

export function readMarketplaceStats(answer: unknown) {
  const { pending, accepted, completed, avgResponseTimeMinutes: minutes } = fieldsOf(fieldsOf(answer).data ?? answer);
  return {
    pending: figureOf(pending),
    accepted: figureOf(accepted),
    completed: figureOf(completed),
    responseMinutes: minutes === undefined ? undefined : (figureOf(minutes) ?? 0),
  };
}
