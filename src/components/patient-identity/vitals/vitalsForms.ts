import type { BleSensorType } from '@/core/ble/sensors';
import type { VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { fieldsIn, measuredIn, VITAL_SIGNS, type VitalsForm } from '@/core/rules/clinical/vitalSigns';
import { compact } from '@/ui/sending/useFields';

import type { BleCapturedVitals } from '../sensors/captureVitals';
import { typedPressure, typedVital, unreadableVital, type TypedVitals } from './typedVitals';

/** Those for whose readings the form has a field. */
export const sensorsFor = (form: VitalsForm): BleSensorType[] => [
  ...new Set(fieldsIn(form).flatMap((name) => VITAL_SIGNS[name].sensor ?? [])),
];

/** What a sensor's reading fills in. */
export function sensedIn(form: VitalsForm, { bp, hr, temp, spo2, glucose }: BleCapturedVitals): TypedVitals {
  const [systolic, diastolic] = bp?.split('/').map((side) => side.trim()) ?? [];
  const sensed: TypedVitals = {
    bloodPressure: bp,
    systolic,
    diastolic,
    heartRate: hr,
    temperature: temp,
    oxygenSaturation: spo2,
    bloodSugar: glucose,
  };
  return Object.fromEntries(fieldsIn(form).map((name) => [name, sensed[name]]));
}

/** What the form's texts say, as it is sent. */
export function vitalsIn(form: VitalsForm, texts: TypedVitals): VitalsPayload {
  const sides = [texts.systolic, texts.diastolic].map((side = '') => side.trim());
  const vitals: VitalsPayload = {};
  for (const name of measuredIn(form)) {
    if (name === 'bloodPressure')
      vitals[name] = typedPressure(texts[name]) ?? (sides.some(Boolean) ? sides.join('/') : undefined);
    else vitals[name] = typedVital(texts[name]);
  }
  return compact(vitals);
}

/** Names the first field that doesn't hold what it should. */
export const unreadableIn = (form: VitalsForm, texts: TypedVitals): string | undefined =>
  unreadableVital(
    fieldsIn(form).map((key) => ({ key, ...VITAL_SIGNS[key] })),
    texts,
  );
