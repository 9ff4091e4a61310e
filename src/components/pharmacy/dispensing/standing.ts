/** From where a prescription may be dispensed: others hand it over, too. */
import type { Prescription, PrescriptionLine } from '@/core/rules/clinical/prescription';
import { sumOf } from '@/core/rules/numbers';
import { inWords } from '@/core/rules/words';

import {
  effectivePrescriptionStatus,
  isAwaitingClearance,
  isPrescriptionClosed,
  isPrescriptionDispensable,
} from '../status';
import { type Dispense, isCounted, isPartlyGiven, remainingOf } from './selection';

/** A dispense and the lines that it was made for: it is the same one however often it goes out. */
export interface Sent {
  dispense: Dispense;
  from: PrescriptionLine[];
  /** The whole pack, handed over as it is scanned: now or not at all. */
  isPack?: boolean;
}

/** What there is to hand over. A price may change under the pharmacist's hands: it changes nothing about that. */
export const openLinesOf = (lines: PrescriptionLine[]): string =>
  JSON.stringify(
    lines.map(({ name, dosage, frequency, duration, route, remarks, prescribedQty, dispensedQty, remainingQty }) => [
      ...[name, dosage, frequency, duration, route, remarks],
      ...[prescribedQty, dispensedQty, remainingQty],
    ]),
  );

interface Standing {
  by: string;
  fault?: string | false;
}

export const standingOf = (rx: Prescription): Standing => ({
  by: openLinesOf(rx.medications),
  fault: !isPrescriptionDispensable(rx) && overWords(rx),
});

/** For every other step on it: by the state and the course that were on show. */
export const asShown = (rx: Prescription): Standing => ({
  by: JSON.stringify([effectivePrescriptionStatus(rx), openLinesOf(rx.medications), rx.instructions]),
  fault: isPrescriptionClosed(rx) && overWords(rx),
});

const overWords = (rx: Partial<Prescription>) =>
  isAwaitingClearance(rx)
    ? 'This prescription still waits for its clearance. Nothing was sent.'
    : `This prescription is ${inWords(effectivePrescriptionStatus(rx))} by now. Nothing was sent.`;

/** The whole pack is handed over without a look at the quantities: none may be unknown, or given in part. */
export const wholeStandingOf = ({ medications = [], ...rx }: Partial<Prescription> = {}): Standing => ({
  by: 'whole',
  fault:
    (!isPrescriptionDispensable(rx) && overWords(rx)) ||
    (isPartlyGiven(medications) &&
      'Part of this prescription has been handed over already. “Partial Dispense” shows what is left.') ||
    (medications.some((line) => !isCounted(remainingOf(line))) &&
      'This prescription names no quantity. Count it with “Partial Dispense”.'),
});

/**
 * Whether a part that had no answer can go out again as the same one: nothing has changed, or just by what it was to hand
 * over. What is closed takes no other dispense.
 */
export const canRepeat = ({ dispense, from }: Sent, now: Prescription): boolean =>
  openLinesOf(from) === openLinesOf(now.medications) ||
  !isPrescriptionDispensable(now) ||
  (dispense.kind === 'partial' &&
    from.every(({ name }) => {
      const given = sumOf(dispense.body.dispensedItems.map((item) => (item.name === name ? item.quantity : 0)));
      return givenOf(now.medications, name) === givenOf(from, name) + given;
    }));

export const repeatOf =
  (sent: Sent) =>
  (now: Prescription): Standing =>
    canRepeat(sent, now) ? { by: openLinesOf(sent.from) } : standingOf(now);

const givenOf = (lines: PrescriptionLine[], name: string): number =>
  sumOf(lines.map((line) => (line.name === name ? line.dispensedQty : 0)));
