/** Codes as the options of a choice, for those that need no labels of their own. */
import { inWords, titleCase } from './words';

/** "bank_transfer" is offered as "Bank Transfer". */
export const choicesOf = (values: readonly string[]) => values.map((value) => ({ value, label: titleCase(value) }));

/** "bank_transfer" is offered as "BANK TRANSFER". */
export const inCapitals = (values: readonly string[]) =>
  values.map((value) => ({ value, label: inWords(value).toUpperCase() }));

/** What is chosen once one option is switched: with it at the end, or without it. */
export function withChoice<Value>(chosen: readonly Value[], option: Value, isOn: boolean): Value[] {
  const others = chosen.filter((other) => other !== option);
  return isOn ? [...others, option] : others;
}

export const TRIAGE_PRIORITIES = [
  { value: 'routine', label: 'Routine' },
  { value: 'urgent', label: 'Urgent' },
  { value: 'emergency', label: 'Emergency' },
] as const;

const RADIOLOGY_MODALITY_OPTIONS = [
  'ultrasound',
  'xray',
  'ct',
  'mri',
  'mammography',
  'fluoroscopy',
  'echocardiography',
  'dexa',
];

/** What an imaging centre can offer: its settings, its catalogue and its orders choose among the same. */
export const MODALITIES = inCapitals(RADIOLOGY_MODALITY_OPTIONS);
