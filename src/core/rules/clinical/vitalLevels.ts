import { labelOf } from '../words';
import { VITAL_SIGNS, type VitalName, type VitalsBody } from './vitalSigns';

export type VitalLevel = 'normal' | 'warning' | 'danger';

/** A text counts by the number that it begins with. A whole blood pressure is graded by its two sides. */
export function vitalLevel(key: string, value: number | string | null | undefined): VitalLevel {
  const number = parseFloat(String(value));
  const sign = labelOf(VITAL_SIGNS, key, undefined);
  if (sign?.danger?.(number)) return 'danger';
  return sign?.warning?.(number) ? 'warning' : 'normal';
}

/** The worst level among them. */
export function overallLevel(values: Readonly<Record<string, number | string | null | undefined>>): VitalLevel {
  const levels = Object.entries(values).map(([key, value]) => vitalLevel(key, value));
  return (['danger', 'warning'] as const).find((level) => levels.includes(level)) ?? 'normal';
}

const GRADED = [
  'temperature',
  'heartRate',
  'systolic',
  'diastolic',
  'respiratoryRate',
  'oxygenSaturation',
] as const satisfies VitalName[];

export const VITAL_FIELDS = GRADED.map((key) => {
  const { label, unit, keyboard = 'numeric', placeholder = '' } = VITAL_SIGNS[key];
  return { key, label, unit, keyboard, placeholder };
});

export type VitalsFormValues = Partial<Record<(typeof GRADED)[number], string>>;

/** One record of vital signs as it is sent. What has no value is left out. */
export interface VitalsPayload extends VitalsBody {
  notes?: string;
  /** The server's word that a real sensor was read. The three go together or not at all. */
  bleToken?: string;
  hardwareVerified?: true;
  source?: 'ble_kiosk_verified';
}

/** Refuses nothing: whoever sends it has looked at the texts before. */
export function buildVitalsPayload(values: VitalsFormValues, notes = ''): VitalsPayload {
  const { temperature, heartRate, systolic = '', diastolic = '', respiratoryRate, oxygenSaturation } = values;
  return {
    ...(temperature && { temperature: Number(temperature) }),
    ...(heartRate && { heartRate: Number(heartRate) }),
    ...((systolic || diastolic) && { bloodPressure: `${systolic}/${diastolic}` }),
    ...(respiratoryRate && { respiratoryRate: Number(respiratoryRate) }),
    ...(oxygenSaturation && { oxygenSaturation: Number(oxygenSaturation) }),
    ...(notes.trim() && { notes: notes.trim() }),
  };
}

export const hardwareStamp = (bleToken: string | undefined): VitalsPayload =>
  bleToken ? { bleToken, hardwareVerified: true, source: 'ble_kiosk_verified' } : {};
