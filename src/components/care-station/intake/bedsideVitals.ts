/** The five vital signs that a walk-in needs before a doctor sees them. */
import type { PointOfCareTest } from '@/components/consult/bedside/pointOfCare';
import { typedVital, unreadableVital, type VitalField } from '@/components/patient-identity/vitals/typedVitals';
import { compact } from '@/ui/useFields';

export type BedsideVital = 'bp' | 'temp' | 'hr' | 'spo2' | 'weight';
export type BedsideTexts = Partial<Record<BedsideVital, string>>;

export const BEDSIDE_ROWS: VitalField<BedsideVital>[][] = [
  [{ key: 'bp', label: 'Blood pressure', unit: 'mmHg', placeholder: '120/80', gradedAs: 'systolic', isText: true }],
  [
    {
      key: 'temp',
      label: 'Temperature',
      unit: '°C',
      keyboard: 'decimal-pad',
      placeholder: '36.8',
      gradedAs: 'temperature',
    },
    { key: 'hr', label: 'Heart rate', unit: 'bpm', placeholder: '72', gradedAs: 'heartRate' },
  ],
  [
    { key: 'spo2', label: 'SpO₂', unit: '%', placeholder: '98', gradedAs: 'oxygenSaturation' },
    { key: 'weight', label: 'Weight', unit: 'kg', keyboard: 'decimal-pad', placeholder: '70' },
  ],
];

const FIELDS = BEDSIDE_ROWS.flat();

export type BedsideVitals = NonNullable<ReturnType<typeof measuredVitals>>;

/** Those that are there and can be read; nothing when none is. */
export function measuredVitals({ bp, temp, hr, spo2, weight }: BedsideTexts) {
  const measured = compact({
    bp,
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

export const walkInVitalsBody = (texts: BedsideTexts, tests: PointOfCareTest[], bleToken?: string) => ({
  ...measuredVitals(texts),
  ...(tests.length > 0 && { pointOfCareTests: tests }),
  ...(bleToken && { bleToken, source: 'ble_kiosk_verified' }),
});
