import type { Prescription } from '@/core/rules/clinical/prescription';

import { isAtSite, isAwaitingClearance, isCheckoutHeld, isPrescriptionClosed, isUpForReview } from '../status';

/** What waits for this desk until it is handed over, and all the rest. The central desk takes controlled medicines first. */
export function sortOut(all: Prescription[], desk: 'central' | 'site') {
  const isPending = desk === 'central' ? isUpForReview : isSiteWork;
  const pending = all.filter(isPending);
  if (desk === 'central') pending.sort((one, other) => Number(other.isControlled) - Number(one.isControlled));
  return { pending, history: all.filter((rx) => !isPending(rx)) };
}

const isSiteWork = (rx: Prescription): boolean =>
  isAtSite(rx) || isAwaitingClearance(rx) || isCheckoutHeld(rx) || (!rx.workflowStatus && !isPrescriptionClosed(rx));
