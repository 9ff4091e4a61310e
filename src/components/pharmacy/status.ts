/** How every pharmacy screen judges a prescription. */
import { isCentralPrescriptionReviewer } from '@/core/rules/central/centralHub';
import type { Prescription } from '@/core/rules/clinical/prescription';
import type { SessionUser } from '@/core/session/sessionUser';

type Standing = Pick<Prescription, 'status' | 'workflowStatus'> & Partial<Pick<Prescription, 'flowStage'>>;

export const CLOSED_PRESCRIPTION_STATUSES = ['dispensed', 'partially_dispensed', 'rejected', 'cancelled', 'completed'];

/**
 * A step such as "ready_for_pickup" doesn't hold back what has been dispensed; a rider on the way does. What was cancelled
 * or rejected is over, whatever step it had reached.
 */
export function effectivePrescriptionStatus({ status = 'pending', workflowStatus }: Standing): string {
  const step = workflowStatus?.toLowerCase() ?? '';
  const isEnded = ['cancelled', 'rejected'].includes(status.toLowerCase()) && step !== 'delivered';
  if (isEnded) return status.toLowerCase();
  const isGiven = ['dispensed', 'completed', 'exhausted'].includes(status.toLowerCase());
  const isHeldBack = ['out_for_delivery', 'cancelled', 'rejected'].includes(step);
  return step === 'delivered' || (isGiven && !isHeldBack) ? 'delivered' : (workflowStatus ?? status);
}

const isAmong = (words: string[], rx: Standing) => words.includes(effectivePrescriptionStatus(rx).toLowerCase());

export const isPrescriptionClosed = (rx: Standing): boolean =>
  isAmong(['delivered', 'rejected', 'cancelled'], rx) ||
  (!rx.workflowStatus && isAmong(CLOSED_PRESCRIPTION_STATUSES, rx));

export const isPrescriberEditable = (rx: Standing): boolean =>
  isAmong(['pending', 'active', 'pending_pharmacist_review', 'changes_requested'], rx);

export const isAtSite = (rx: Standing): boolean =>
  ['ready_for_pickup', 'preparing', 'sent_to_local_pharmacy'].includes(effectivePrescriptionStatus(rx));

export const isPrescriptionDispensable = (rx: Standing): boolean =>
  !isAwaitingClearance(rx) && (isAtSite(rx) || (!rx.workflowStatus && isPrescriberEditable(rx)));

export const isUpForReview = (rx: Standing): boolean =>
  ['pending_pharmacist_review', 'changes_requested', 'stock_unavailable'].includes(effectivePrescriptionStatus(rx));

export const isAwaitingClearance = ({ flowStage }: Standing): boolean =>
  flowStage === 'awaiting_onboard_pharmacist_review';

export const isCheckoutHeld = ({ pricingConfirmationStatus }: Prescription): boolean =>
  pricingConfirmationStatus === 'awaiting_pharmacy_price_confirmation';

export const isAwaitingPriceConfirmation = (rx: Prescription): boolean =>
  rx.awaitingPriceConfirmation || rx.flowStage === 'awaiting_price_confirmation' || isCheckoutHeld(rx);

/** The central reviewer never dispenses, the prescriber may change it, and everybody else acts for their site. */
export type PrescriptionView = 'central' | 'prescriber' | 'site';

export const viewOf = (user: SessionUser | null): PrescriptionView =>
  isCentralPrescriptionReviewer(user) ? 'central' : user?.role === 'doctor' ? 'prescriber' : 'site';
