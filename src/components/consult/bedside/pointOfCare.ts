import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { fieldsOf, text } from '@/core/base/readers';
import { verdictOf } from '@/core/rules/lab/resultWords';
import { dots, firstStr, labelOf } from '@/core/rules/words';
import type { Tone } from '@/ui/theme';

export const POC_TYPES = [
  { value: 'malaria_rdt', label: 'Malaria RDT' },
  { value: 'hiv', label: 'HIV / serology' },
  { value: 'blood_glucose', label: 'Blood glucose' },
  { value: 'pregnancy', label: 'Pregnancy' },
  { value: 'covid_rdt', label: 'COVID RDT' },
  { value: 'urinalysis', label: 'Urinalysis' },
  { value: 'other', label: 'Other' },
] as const;

/** A kind that isn't listed goes by the test's own name: "Other: Positive" would tell nobody what was found. */
export const pocLabel = ({ type, name }: Pick<PointOfCareTest, 'type' | 'name'>): string =>
  (type !== 'other' && POC_TYPES.find(({ value }) => value === type)?.label) ||
  name ||
  (type === 'other' ? 'Other' : type);

const TONES = { found: 'danger', 'ruled out': 'success' } as const;

/** Green is for what a test has ruled out, and for nothing else: "HIV negative, syphilis reactive" is red. */
export const pocTone = ({ result = '' }: PointOfCareTest): Tone => labelOf(TONES, verdictOf(result), 'info');

/** "High · 14.2 mmol/L · Fasting". */
export function pocSummary({ result, value = '', unit, notes }: PointOfCareTest): string {
  const measured = value !== '' && (unit ? `${value} ${unit}` : String(value));
  return dots(result, measured, notes) || 'Recorded';
}

/** "HIV / serology: Positive". */
export const pocText = (test: PointOfCareTest): string => `${pocLabel(test)}: ${pocSummary(test)}`;

export function readPointOfCareTest(answer: unknown): PointOfCareTest {
  const test = fieldsOf(answer);
  return {
    type: text(test.type) ?? 'other',
    name: text(test.name),
    result: firstStr(test.result),
    value: firstStr(test.value),
    unit: text(test.unit),
    notes: firstStr(test.notes),
  };
}
