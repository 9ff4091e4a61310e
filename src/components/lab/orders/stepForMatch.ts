import {
  isAwaitingValidation,
  isCollectable,
  isOnBench,
  isPayable,
  isQcReviewable,
  isReleased,
  type LabOrder,
} from '@/core/rules/lab/labOrder';

import type { LabRole } from './useLabRole';
import type { LabStep } from './useLabSheets';

/** The step that a tube leads to once it has been looked up. The tab leaves all but the common ones to the console. */
export function tabStepForMatch(order: LabOrder, { isFrontDesk }: LabRole): LabStep | undefined {
  if (isFrontDesk) return isPayable(order) ? 'payment' : isReleased(order) ? 'handout' : undefined;
  return isAwaitingValidation(order) ? 'release' : isCollectable(order) ? 'specimen' : undefined;
}

export function consoleStepForMatch(order: LabOrder, { isFrontDesk, isBench }: LabRole): LabStep | undefined {
  if (isFrontDesk && isPayable(order)) return 'payment';
  if (isReleased(order)) return isFrontDesk || isBench ? 'handout' : undefined;
  if (!isBench) return undefined;
  if (isOnBench(order)) return 'results';
  if (isAwaitingValidation(order)) return 'release';
  if (isQcReviewable(order)) return 'qc';
  return isCollectable(order) ? 'specimen' : undefined;
}

/** Where an unpaid order gets past its gate: at the desk, or at the bench under a supervisor's PIN. */
export function stepForGate(order: LabOrder, { isDeskOrAdmin, isBench }: LabRole): LabStep | undefined {
  if (isDeskOrAdmin) return isPayable(order) ? 'payment' : undefined;
  return isBench && isCollectable(order) ? 'specimen' : undefined;
}
