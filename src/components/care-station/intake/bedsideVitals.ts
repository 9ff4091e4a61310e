/** The five vital signs that a walk-in needs before a doctor sees them. */
import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { BEDSIDE_FIELDS } from '@/components/patient-identity/vitals/bedsideFields';
import {
  typedPressure,
  typedVital,
  unreadableVital,
  type VitalField,
} from '@/components/patient-identity/vitals/typedVitals';
import type { BedsideVitals, WalkInVitals } from '@/core/api/endpoints/intakeRoutes';
import { compact } from '@/ui/sending/useFields';

export type BedsideVital = keyof typeof BEDSIDE_FIELDS;
export type BedsideTexts = Partial<Record<BedsideVital, string>>;

export const BEDSIDE_ROWS: VitalField<BedsideVital>[][] = [
  [BEDSIDE_FIELDS.bp],
  [BEDSIDE_FIELDS.temp, BEDSIDE_FIELDS.hr],
  [BEDSIDE_FIELDS.spo2, BEDSIDE_FIELDS.weight],
];

const FIELDS = BEDSIDE_ROWS.flat();

/** Those that are there and can be read; nothing when none is. */
export function measuredVitals({ bp, temp, hr, spo2, weight }: BedsideTexts): BedsideVitals | undefined {
  const measured = compact<BedsideVitals>({
    bp: typedPressure(bp),
    temp: typedVital(temp),
    hr: typedVital(hr),
    spo2: typedVital(spo2),
    weight: typedVital(weight),
  });
  return Object.keys(measured).length ? measured : undefined;
}

export const hasAllFive = (texts: BedsideTexts): boolean =>
  Object.keys(measuredVitals(texts) ?? {}).length === FIELDS.length;

export const unreadableBedsideVital = (texts: BedsideTexts) => unreadableVital(FIELDS, texts);

export const walkInVitalsBody = (texts: BedsideTexts, tests: PointOfCareTest[], bleToken?: string): WalkInVitals => ({
  ...measuredVitals(texts),
  ...(tests.length > 0 && { pointOfCareTests: tests }),
  ...(bleToken && { bleToken, source: 'ble_kiosk_verified' }),
});
