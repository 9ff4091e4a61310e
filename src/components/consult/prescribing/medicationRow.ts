import { type DrugSuggestion, forDrug } from '@/core/rules/clinical/drugSuggestion';
import {
  calculateMedicationQuantity,
  isSoldWhole,
  sanitizeQuantityInput,
} from '@/core/rules/clinical/medicationQuantity';
import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { compact } from '@/ui/sending/useFields';

import type { DrugCatalogEntry } from './drugs';
import { formOf, MEDICATION_FORMS } from './forms';
import type { MedicationDraft } from './medicationDraft';
import { withoutLength } from './planLine';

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
  /** By the doctor, for when the words of the course come to no number. */
  typedQuantity: string;
  notes: string;
  /** What its notes repeat of the plan's line. */
  plan?: string;
  dosageOptions: string[];
  frequencyOptions: string[];
  dosingType: Regimen;
  isOtc: boolean;
  unitPrice: string;
  totalPrice: string;
  /** The total was worked out from the unit price, and so follows the quantity. */
  totalFollows: boolean;
  suggestion: DrugSuggestion<Suggestible>;
}

export type Suggestible = Pick<MedicationRow, 'form' | 'dosage' | 'frequency' | 'duration' | 'notes'>;

export const blankRow = (key = 0): MedicationRow => ({
  key,
  name: '',
  form: 'Tablet',
  dosage: '',
  frequency: '',
  duration: '',
  quantity: '',
  typedQuantity: '',
  notes: '',
  dosageOptions: [],
  frequencyOptions: [],
  dosingType: 'fixed',
  isOtc: false,
  unitPrice: '',
  totalPrice: '',
  totalFollows: false,
  suggestion: { drug: '', texts: { form: 'Tablet' } },
});

export function rowOfDraft(draft: MedicationDraft, key: number): MedicationRow {
  const { name, dosage = '', frequency = '', duration = '', quantity } = draft;
  const plan = draft.line && `Plan: ${draft.line}`;
  const texts = {
    form: MEDICATION_FORMS.find((form) => form === draft.form) ?? 'Tablet',
    dosage,
    frequency,
    duration,
    // No word of the plan is lost, whatever was read from it.
    notes: [draft.notes || draft.instructions, plan].filter(Boolean).join('. '),
  };
  const row: MedicationRow = {
    ...blankRow(key),
    ...texts,
    name,
    plan,
    suggestion: { drug: name, texts },
    dosageOptions: dosage ? [dosage] : [],
    frequencyOptions: frequency ? [frequency] : [],
    dosingType: draft.dosingType ?? (/prn/i.test(frequency) ? 'prn' : 'fixed'),
    isOtc: draft.isOtc ?? false,
    unitPrice: draft.unitPrice ?? '',
    totalPrice: draft.totalPrice ?? '',
  };
  return quantity ? withQuantity(row, String(quantity)) : withChange(row, {});
}

/**
 * The plan's line gives a course of its own. Once the doctor has changed that, it goes: a pharmacist could follow either.
 * What may be taken at most stays as long as the dose does.
 */
function withoutPlan(row: MedicationRow, isSameDose: boolean): MedicationRow {
  const { plan, suggestion } = row;
  if (!plan) return row;
  const maximum = isSameDose ? withoutLength(maximumIn(plan)) : '';
  const without = (notes = '') => notes.replace(plan, () => maximum).trim();
  const texts = { ...suggestion.texts, notes: without(suggestion.texts.notes) };
  return { ...row, plan: maximum, notes: without(row.notes), suggestion: { ...suggestion, texts } };
}

const COURSE = ['dosage', 'frequency', 'duration'] as const;

/** Changes a row, and the suggested quantity with it. A typed one stands until the course itself is changed. */
export function withChange(former: MedicationRow, change: Partial<MedicationRow>): MedicationRow {
  const changed = { ...former, ...change };
  const isSameCourse = COURSE.every((field) => changed[field] === former[field]);
  const row = isSameCourse ? changed : withoutPlan(changed, changed.dosage === former.dosage);
  const isTyped = !!former.typedQuantity && former.quantity === former.typedQuantity;
  const isSettled = isTyped && isSameCourse && row.dosingType === former.dosingType;
  const suggested = isSettled ? undefined : suggestedQuantity(row);
  return retotal({ ...row, quantity: suggested ? String(suggested) : row.typedQuantity });
}

/** Typed over a chosen drug, another name takes what belonged to the former along, and its over-the-counter mark. */
export const withName = (row: MedicationRow, name: string): MedicationRow =>
  isSameName(name, row.name) ? { ...row, name } : renamed(row, name, row.suggestion);

const isSameName = (one: string, other: string) => one.trim().toLowerCase() === other.trim().toLowerCase();

export function withDrug(row: MedicationRow, drug: DrugCatalogEntry): MedicationRow {
  const { name, commonDosages, commonFrequencies, standardDuration: duration = '' } = drug;
  const [dosage = ''] = commonDosages;
  const [frequency = ''] = commonFrequencies;
  const usual = { form: formOf(`${name} ${dosage}`), dosage, frequency, duration };
  // The very drug that a plan has proposed keeps the plan's course.
  const texts = isSameName(name, row.suggestion.drug) ? { ...usual, ...compact(row.suggestion.texts) } : usual;
  return {
    ...renamed(row, name, { drug: name, texts }),
    dosageOptions: commonDosages,
    frequencyOptions: commonFrequencies,
  };
}

function renamed(row: MedicationRow, name: string, suggestion: MedicationRow['suggestion']): MedicationRow {
  const texts = forDrug<Suggestible>(row, name, row.suggestion, suggestion);
  return withChange(row, {
    ...texts,
    form: texts.form || 'Tablet',
    name,
    suggestion,
    isOtc: row.isOtc && isSameName(name, row.name),
  });
}

/** "Max 4 doses in 24 hours": read from the notes, so that nothing counts or is sent that the doctor has written over. */
export const maximumIn = (notes: string): string =>
  /\b(?:max(?:imum)?\b|(?:do )?not? (?:more than|(?:to )?exceed))[^();\n]*/i.exec(notes)?.[0].trim() ?? '';

export function withQuantity(row: MedicationRow, typed: string): MedicationRow {
  const quantity = sanitizeQuantityInput(typed);
  return retotal({ ...row, quantity, typedQuantity: quantity });
}

export const withUnitPrice = (row: MedicationRow, unitPrice: string): MedicationRow =>
  retotal({ ...row, unitPrice, totalFollows: true });

const retotal = (row: MedicationRow): MedicationRow =>
  row.totalFollows ? { ...row, totalPrice: String(Math.round(priceOf(row.unitPrice) * (quantityOf(row) ?? 1))) } : row;

// What a plan doesn't say, or not in words that are read, isn't taken for one unit or once a day.
const suggestedQuantity = ({ name, form, frequency, duration, dosage, dosingType, notes, plan }: MedicationRow) =>
  isSoldWhole(`${form} ${name}`) || (plan !== undefined && !(dosage && frequency))
    ? undefined
    : calculateMedicationQuantity(frequency, duration, dosage, dosingType, maximumIn(notes));

/** What would be dispensed: the number in the field, or the one worked out where it is blank. */
export function quantityOf(row: MedicationRow): number | undefined {
  const typed = readNumber(row.quantity, { whole: true, comma: 'thousands' });
  return typed === UNREADABLE ? undefined : typed || suggestedQuantity(row);
}

const readPrice = (typed: string) => readNumber(typed, { comma: 'thousands' });

export const priceOf = (typed: string): number => valueOf(readPrice(typed)) ?? 0;

/** Else it would be free. */
export const arePricesRead = ({ unitPrice, totalPrice }: MedicationRow): boolean =>
  ![unitPrice, totalPrice].map(readPrice).includes(UNREADABLE);

export const amountOf = (row: MedicationRow, quantity = quantityOf(row) ?? 1): number =>
  priceOf(row.totalPrice) || priceOf(row.unitPrice) * quantity;
