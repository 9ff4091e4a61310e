import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { fieldsOf, text } from '@/core/base/readers';
import { dots, firstStr } from '@/core/rules/words';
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

export const pocTypeLabel = (kind: string): string => POC_TYPES.find(({ value }) => value === kind)?.label ?? kind;

const RULED_OUT = /negative|non-?\s?reactive|\bnormal|not detected/gi;

/** Green is for what a test has ruled out, and for nothing else: "HIV negative, syphilis reactive" is red. */
export function pocTone({ result = '' }: PointOfCareTest): Tone {
  const rest = result.replace(RULED_OUT, '');
  if (/positive|reactive|detected|high|low|abnormal/i.test(rest)) return 'danger';
  return rest === result ? 'info' : 'success';
}

/** "High · 14.2 mmol/L · Fasting". */
export function pocSummary({ result, value = '', unit, notes }: PointOfCareTest): string {
  const measured = value !== '' && (unit ? `${value} ${unit}` : String(value));
  return dots(result, measured, notes) || 'Recorded';
}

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
