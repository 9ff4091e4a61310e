import type {
  MedicationLine,
  PrescribedMedication,
  PrescriptionRequest,
  Refills,
} from '@/core/api/endpoints/consultations';
import { hasStatus, isAmbiguousApiFailure } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { round2 } from '@/core/rules/numbers';
import { compact } from '@/ui/sending/useFields';
import { useKept } from '@/ui/sending/useKept';
import type { ToastOptions } from '@/ui/toast';

import { type OrderRow, readPrescribed } from '../orders/orders';
import { amountOf, arePricesRead, maximumIn, type MedicationRow, priceOf, quantityOf } from './medicationRow';
import type { RoutingChannel } from './partners';
import { type PharmacyCommercialTerms, revenueShare } from './platformFee';
import { PRN_INDICATION } from './regimens';
import type { Destination } from './routing';

const MOST_UNITS = 1000;

export const namedRows = (rows: MedicationRow[]) => rows.filter(({ name }) => name.trim());

/** The first thing that keeps these medications from being prescribed. */
export function medicationsFault(rows: MedicationRow[]): string | undefined {
  const named = namedRows(rows);
  return named.length ? named.map(rowFault).find(Boolean) : 'Add at least one medication';
}

function rowFault(row: MedicationRow, place: number): string | undefined {
  const name = row.name.trim();
  const quantity = quantityOf(row);
  if (!quantity && /\D/.test(row.quantity)) return `The quantity of ${name} must be a whole number`;
  if (!quantity) {
    return `Please provide a valid quantity for medication ${place + 1} (${name})`;
  }
  if (quantity > MOST_UNITS) return `Quantity for ${name} (${quantity}) exceeds maximum dispensing limit (1,000 units)`;
  return arePricesRead(row) ? undefined : `The price of ${name} must be a number`;
}

/** What every prescription, a late one too, says of a medication. */
export function medicationLine(row: MedicationRow): MedicationLine {
  const { form, dosage, frequency, duration, notes } = row;
  return {
    name: row.name.trim(),
    form,
    medicationType: form,
    ...compact<Partial<MedicationLine>>({ dosage, frequency, duration, notes }),
    // `medicationsFault` lets none pass without one.
    quantity: quantityOf(row) ?? 0,
  };
}

export const straightToPatient = { directToPatient: true, destinationHasPharmacist: true } as const;

export type RefillType = PrescriptionRequest['refillType'];

export interface RefillPolicy {
  type: RefillType;
  count: string;
  /** The whole prescription is over the counter, where the doctor said so; else its medications tell. */
  isOtc?: boolean;
}

/** It skips the pharmacist's review. */
export const isOverTheCounter = (rows: MedicationRow[], { isOtc }: RefillPolicy): boolean =>
  isOtc ?? (namedRows(rows).length > 0 && namedRows(rows).every((row) => row.isOtc));

interface PrescriptionForm {
  rows: MedicationRow[];
  instructions: string;
  policy: RefillPolicy;
  channel: RoutingChannel;
  destination: Destination;
  terms: PharmacyCommercialTerms;
}

export function prescriptionRequest({
  rows,
  instructions,
  policy,
  channel,
  destination,
  terms,
}: PrescriptionForm): PrescriptionRequest {
  const named = namedRows(rows);
  const refillsAllowed = policy.type === 'fixed' ? Math.max(1, Number.parseInt(policy.count, 10) || 1) : 0;
  const refills = { refillType: policy.type, refillsAllowed, refillsRemaining: refillsAllowed };
  const total = named.reduce((sum, row) => sum + amountOf(row), 0);
  return {
    medications: named.map((row) => ({ ...fullLine(row), ...refills })),
    instructions: instructions.trim() || undefined,
    pharmacyId: destination.pharmacyId,
    routingChannel: channel,
    ...(destination.isStraightToPatient && straightToPatient),
    ...refills,
    isPRN: policy.type === 'continuous_prn' || named.some(({ dosingType }) => dosingType === 'prn'),
    continuousRefill: policy.type === 'continuous_prn',
    isOtc: isOverTheCounter(rows, policy),
    pricing: { unitPrice: round2(total / named.length), totalPrice: total, currency: 'NGN' },
    platformRevenueShare: revenueShare(total, terms),
  };
}

function fullLine(row: MedicationRow): Omit<PrescribedMedication, keyof Refills> {
  const { dosingType, isOtc, notes } = row;
  return {
    ...medicationLine(row),
    dosingType,
    isOtc,
    drugClass: isOtc ? 'otc' : 'pom',
    pricing: { unitPrice: priceOf(row.unitPrice), totalPrice: amountOf(row), currency: 'NGN' },
    variableRegimen:
      dosingType === 'fixed'
        ? undefined
        : compact({
            instructions: notes,
            maxDailyDose: maximumIn(notes),
            prnIndication: notes.includes(PRN_INDICATION) ? PRN_INDICATION : undefined,
          }),
  };
}

const ALREADY_PRESCRIBED: ToastOptions = {
  message: 'A prescription already exists for this consult',
  variant: 'error',
};

/**
 * Sends a prescription, of which a consultation takes one. A conflict means that it is there already only if an earlier
 * try with the same values got no answer: else another one stands, and the refusal is told.
 */
export function useSending(consultationId: string) {
  const [unanswered, setUnanswered] = useKept(`prescription ${consultationId} unanswered`, '');
  return async <Request extends object>(
    request: Request,
    send: (request: Request) => Promise<unknown>,
    sent: (answer: unknown) => string,
  ): Promise<{ told: string | ToastOptions; order: OrderRow }> => {
    const values = JSON.stringify(request);
    try {
      const answer = await send(request);
      return { told: sent(answer), order: readPrescribed({ ...request, ...fieldsOf(answer) }) };
    } catch (failure) {
      if (hasStatus(failure, 409) && unanswered === values)
        return { told: ALREADY_PRESCRIBED, order: readPrescribed(fieldsOf(request)) };
      if (isAmbiguousApiFailure(failure)) setUnanswered(values);
      throw failure;
    }
  };
}
