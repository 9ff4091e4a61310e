import {
  calculateMedicationQuantity,
  isLessThanDaily,
  sanitizeQuantityInput,
} from '@/core/rules/clinical/medicationQuantity';
import { readNumber, valueOf } from '@/core/rules/typed';

import type { DrugCatalogEntry } from './drugs';
import type { MedicationDraft } from './medicationDraft';

export const MEDICATION_FORMS = [
  'Tablet',
  'Capsule',
  'Syrup',
  'Suspension',
  'Injection',
  'Topical / Cream',
  'Drops',
  'Inhaler',
  'Suppository',
  'Sachet / Powder',
  'Other',
];

export type Regimen = 'fixed' | 'variable' | 'taper' | 'prn' | 'range';

/** One medication as it stands on the sheet: every text is what was typed or picked. */
export interface MedicationRow {
  key: number;
  name: string;
  form: string;
  dosage: string;
  frequency: string;
  duration: string;
  quantity: string;
  /** By the doctor, not worked out. */
  isQuantityTyped: boolean;
  notes: string;
  dosageOptions: string[];
  frequencyOptions: string[];
  dosingType: Regimen;
  isOtc: boolean;
  unitPrice: string;
  totalPrice: string;
  /** The total was worked out from the unit price, and so follows the quantity. */
  totalFollows: boolean;
  maxDailyDose: string;
  prnIndication: string;
}

export const blankRow = (key = 0): MedicationRow => ({
  key,
  name: '',
  form: 'Tablet',
  dosage: '',
  frequency: '',
  duration: '',
  quantity: '',
  isQuantityTyped: false,
  notes: '',
  dosageOptions: [],
  frequencyOptions: [],
  dosingType: 'fixed',
  isOtc: false,
  unitPrice: '',
  totalPrice: '',
  totalFollows: false,
  maxDailyDose: '',
  prnIndication: '',
});

export function rowOfDraft(draft: MedicationDraft, key: number): MedicationRow {
  const { dosage = '', frequency = '', duration = '', quantity } = draft;
  const row: MedicationRow = {
    ...blankRow(key),
    name: draft.name,
    form: MEDICATION_FORMS.find((form) => form === draft.form) ?? 'Tablet',
    dosage,
    frequency,
    duration,
    notes: draft.notes || draft.instructions || '',
    dosageOptions: dosage ? [dosage] : [],
    frequencyOptions: frequency ? [frequency] : [],
    dosingType: draft.dosingType ?? (/prn/i.test(frequency) ? 'prn' : 'fixed'),
    isOtc: draft.isOtc ?? false,
    unitPrice: draft.unitPrice ?? '',
    totalPrice: draft.totalPrice ?? '',
  };
  if (quantity) return { ...row, quantity: String(quantity), isQuantityTyped: true };
  // Without a frequency it is a single dose.
  return frequency ? redose(row, {}) : { ...row, quantity: '1' };
}

/** Changes what the quantity depends on, and the quantity with it. */
export function redose(former: MedicationRow, change: Partial<MedicationRow>): MedicationRow {
  const row = { ...former, ...change };
  const suggested = suggestedQuantity(row);
  if (suggested) return retotal({ ...row, quantity: String(suggested), isQuantityTyped: false });
  // What was suggested for "once" must not stand when the doctor has typed on to "once weekly".
  return retotal(isLessThanDaily(row.frequency) && !row.isQuantityTyped ? { ...row, quantity: '' } : row);
}

export const withDrug = (row: MedicationRow, drug: DrugCatalogEntry): MedicationRow =>
  redose(row, {
    name: drug.name,
    dosage: row.dosage || (drug.commonDosages[0] ?? ''),
    frequency: row.frequency || (drug.commonFrequencies[0] ?? ''),
    duration: row.duration || (drug.standardDuration ?? ''),
    dosageOptions: drug.commonDosages,
    frequencyOptions: drug.commonFrequencies,
  });

export const withQuantity = (row: MedicationRow, typed: string): MedicationRow =>
  retotal({ ...row, quantity: sanitizeQuantityInput(typed), isQuantityTyped: true });

export const withUnitPrice = (row: MedicationRow, unitPrice: string): MedicationRow =>
  retotal({ ...row, unitPrice, totalFollows: true });

const retotal = (row: MedicationRow): MedicationRow =>
  row.totalFollows ? { ...row, totalPrice: String(Math.round(priceOf(row.unitPrice) * (quantityOf(row) ?? 1))) } : row;

const suggestedQuantity = ({ frequency, duration, dosage, dosingType, maxDailyDose }: MedicationRow) =>
  calculateMedicationQuantity(frequency, duration, dosage, dosingType, maxDailyDose);

/** What would be dispensed: the number in the field, else the one worked out. */
export const quantityOf = (row: MedicationRow): number | undefined => Number(row.quantity) || suggestedQuantity(row);

export const priceOf = (typed: string): number => valueOf(readNumber(typed, { comma: 'thousands' })) ?? 0;

export const amountOf = (row: MedicationRow, quantity = quantityOf(row) ?? 1): number =>
  priceOf(row.totalPrice) || priceOf(row.unitPrice) * quantity;
