import type { TypedVitals } from '@/components/patient-identity/vitals/typedVitals';
import { unreadableIn, vitalsIn } from '@/components/patient-identity/vitals/vitalsForms';
import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import type { WalkInVitals } from '@/core/api/endpoints/intakeRoutes';
import { fieldsIn, type ShortVitals, shortVitals } from '@/core/rules/clinical/vitalSigns';

/** Vital signs as they were typed, and rapid tests. */
export interface Measurements {
  texts: TypedVitals;
  tests: PointOfCareTest[];
}

export const NOTHING_MEASURED: Measurements = { texts: {}, tests: [] };

/** What was typed and taken out again is no measurement. */
export const areUnsent = (now: Measurements, sent: Measurements): boolean =>
  JSON.stringify(now.tests) !== JSON.stringify(sent.tests) ||
  (Object.values(now.texts).some((text) => text.trim()) &&
    fieldsIn('walkIn').some((name) => (now.texts[name] ?? '').trim() !== (sent.texts[name] ?? '').trim()));

/** Those that are there and can be read; nothing when none is. */
export function measuredVitals(texts: TypedVitals): ShortVitals | undefined {
  const measured = vitalsIn('walkIn', texts);
  return Object.keys(measured).length ? shortVitals(measured) : undefined;
}

/** The vital signs that a walk-in needs before a doctor sees them. Any other that their form asks for may stay blank. */
const REQUIRED = ['bp', 'temp', 'hr', 'spo2', 'weight'] as const;

export function hasAllRequired(texts: TypedVitals): boolean {
  const measured = measuredVitals(texts);
  return REQUIRED.every((name) => measured?.[name] !== undefined);
}

export const unreadableVital = (texts: TypedVitals) => unreadableIn('walkIn', texts);

/** What is wrong with them, if anything. */
export const vitalsProblem = (texts: TypedVitals) =>
  unreadableVital(texts) ?? (!hasAllRequired(texts) && 'All five vitals are required');

export const vitalsBody = ({ texts, tests, bleToken }: Measurements & { bleToken?: string }): WalkInVitals => ({
  ...measuredVitals(texts),
  ...(tests.length > 0 && { pointOfCareTests: tests }),
  ...(bleToken && { bleToken, source: 'ble_kiosk_verified' }),
});
