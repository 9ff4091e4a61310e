/** Handing over a part, and what that leaves for a follow-up prescription ending in "-REM". */
import type { PartialDispenseRequest } from '@/core/api/endpoints/pharmacy';
import { finiteNumber } from '@/core/rules/numbers';
import type { PrescriptionLine } from '@/core/rules/clinical/prescription';

import { isCounted, remainingOf } from './selection';

export interface PartialDispenseLine {
  name: string;
  /** Tells two strengths of one medicine apart. */
  dosage?: string;
  prescribedQty?: number;
  priorDispensedQty: number;
  /** What is still open; Infinity where the prescriber gave no quantity. */
  maxQuantity: number;
  qty: number;
  subNote: string;
}

/** What becomes of what isn't handed over, and why that is left. */
export interface Rest {
  transferRemainder: boolean;
  /** Empty for any partner. */
  targetPharmacyId: string;
  reason: string;
}

/** `overrides`: what the lines start at, by their place; else each starts at all that is open. */
export const buildProPartialRemLines = (
  medications: (PrescriptionLine & { subNote?: string })[],
  overrides: number[] = [],
): PartialDispenseLine[] =>
  medications.map(({ name, dosage, subNote = '', ...line }, place) => {
    const prescribedQty = line.prescribedQty && Math.max(1, line.prescribedQty);
    const priorDispensedQty = Math.max(0, line.dispensedQty);
    const maxQuantity = remainingOf({ ...line, name, dispensedQty: priorDispensedQty });
    const qty = within(overrides[place] ?? (isCounted(maxQuantity) ? maxQuantity : 0), maxQuantity);
    return { name, dosage, prescribedQty, priorDispensedQty, maxQuantity, qty, subNote };
  });

export function validateProPartialQty(typed: string | number, max: number): { clamped: number; error?: string } {
  const number = String(typed).trim() ? finiteNumber(typed) : 0;
  if (number === null) return { clamped: 0, error: 'Enter a valid whole number quantity.' };
  const whole = Math.trunc(number);
  if (whole < 0) return { clamped: 0, error: 'Dispensed quantity cannot be negative.' };
  if (whole > max) return { clamped: max, error: `Cannot exceed remaining prescribed quantity (${max}).` };
  return { clamped: within(whole, max) };
}

/** A part is recorded by its medicines' names, which can't tell two open lines of one name apart. */
export function namesakeOf(lines: PartialDispenseLine[]): string | undefined {
  const open = lines.filter(({ maxQuantity }) => maxQuantity > 0);
  return lines.find(({ name, qty }) => qty > 0 && open.filter((one) => one.name === name).length > 1)?.name;
}

export const computeProRemCode = (number: string | undefined, id: string): string =>
  `${number?.trim() || id.slice(0, 8) || 'RX'}-REM`;

export function computeProPartialRemPreview(
  prescription: { id: string; number?: string },
  lines: PartialDispenseLine[],
  transferRemainder: boolean,
) {
  const after = lines.map(({ name, dosage, qty, maxQuantity }) => {
    const dispensedNow = within(qty, maxQuantity);
    return { name, dosage, dispensedNow, remainingAfter: isCounted(maxQuantity) ? maxQuantity - dispensedNow : 0 };
  });
  const willCreateRem = transferRemainder && after.some(({ remainingAfter }) => remainingAfter > 0);
  return {
    lines: after,
    willCreateRem,
    remCodePreview: willCreateRem ? computeProRemCode(prescription.number, prescription.id) : null,
    canAdvance: after.some(({ dispensedNow }) => dispensedNow > 0),
  };
}

export const buildPartialDispensePayload = (lines: PartialDispenseLine[], options: Rest): PartialDispenseRequest => ({
  dispensedItems: lines
    .map(({ name, qty, maxQuantity, subNote }) => ({
      name,
      quantity: within(qty, maxQuantity),
      substitutionNote: subNote.trim() || undefined,
    }))
    .filter(({ quantity }) => quantity > 0),
  transferRemainder: options.transferRemainder,
  targetPharmacyId: options.targetPharmacyId.trim() || null,
  reason: options.reason.trim() || 'Partial fulfillment at counter',
});

const within = (quantity: number, max: number): number => Math.max(0, Math.trunc(Math.min(quantity, max)));
