import type { DispenseBody, PartialDispenseRequest } from '@/core/api/endpoints/pharmacy';
import type { PrescriptionLine } from '@/core/rules/clinical/prescription';

/** A line as the pharmacist means to hand it over. */
export interface DispenseSelectionLine extends PrescriptionLine {
  checked: boolean;
  qty: number;
  /** What is offered: the most that may be given, or Infinity where the pharmacist has to count it. */
  original: number;
  subNote: string;
}

/** What is sent of them. */
export type Dispense = { kind: 'full'; body: DispenseBody } | { kind: 'partial'; body: PartialDispenseRequest };

/**
 * Everything that is left, ticked. A line that has been given in full is offered at 0 while another is still open;
 * when nothing at all is left, it may be a refill, and each is offered anew.
 */
export function selectAll(lines: PrescriptionLine[]): DispenseSelectionLine[] {
  const isPart = isPartlyGiven(lines);
  return lines.map((line) => {
    const isGiven = isPart && line.dispensedQty > 0;
    const original = remainingOf(line) || (isGiven ? 0 : Math.max(1, line.prescribedQty ?? 1));
    return { ...line, checked: true, qty: isCounted(original) ? original : 0, original, subNote: '' };
  });
}

export const isPartlyGiven = (lines: PrescriptionLine[]): boolean =>
  lines.some((line) => remainingOf(line) > 0) && lines.some(({ dispensedQty }) => dispensedQty > 0);

export const isCounted = Number.isFinite;

export const remainingOf = ({ remainingQty, prescribedQty = Infinity, dispensedQty }: PrescriptionLine): number =>
  Math.max(0, remainingQty ?? Math.max(1, prescribedQty) - dispensedQty);

export const isFullSelection = (lines: DispenseSelectionLine[]): boolean =>
  lines.every(({ checked, qty, original }) => checked && qty === original);
