/** The step that a tube leads to once it has been looked up. */
import {
  isAwaitingValidation,
  isCollectable,
  isOnBench,
  isPayable,
  isReleased,
  type LabOrder,
} from '@/core/rules/lab/labOrder';

import type { LabRole } from './useLabRole';
import type { LabStep } from './useLabSheets';

/** The tab takes only the common steps, and leaves the others to the console. */
export function tabStepForMatch(order: LabOrder, { isFrontDesk }: LabRole): LabStep | undefined {
  if (isFrontDesk) return isPayable(order) ? 'payment' : isReleased(order) ? 'handout' : undefined;
  return isAwaitingValidation(order) ? 'release' : isCollectable(order) ? 'specimen' : undefined;
}

export function consoleStepForMatch(
  order: LabOrder,
  { isFrontDesk, isBench, isDeskOrAdmin }: LabRole,
): LabStep | undefined {
  if (isFrontDesk && isPayable(order)) return 'payment';
  if (isBench && isOnBench(order)) return 'results';
  if (isBench && isAwaitingValidation(order)) return 'release';
  if (isDeskOrAdmin && isReleased(order)) return 'handout';
  return isBench ? 'specimen' : undefined;
}
