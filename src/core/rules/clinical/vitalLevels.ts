import type { Vitals } from './vitals';
import { labelOf } from '../words';

export type VitalLevel = 'normal' | 'warning' | 'danger';

type Bounds = Record<'danger' | 'warning', (value: number) => boolean>;

const BOUNDS: Record<keyof VitalsFormValues, Bounds> = {
  oxygenSaturation: { danger: (value) => value < 90, warning: (value) => value < 92 },
  heartRate: { danger: (value) => value < 40 || value > 130, warning: (value) => value < 50 || value > 110 },
  temperature: { danger: (value) => value >= 39.5, warning: (value) => value >= 38 || value < 35 },
  systolic: { danger: (value) => value < 90 || value >= 180, warning: (value) => value < 100 || value >= 140 },
  diastolic: { danger: (value) => value < 50 || value >= 120, warning: (value) => value >= 90 },
  respiratoryRate: { danger: (value) => value < 8 || value > 30, warning: (value) => value < 12 || value > 24 },
};

/** A text counts by the number that it begins with. A whole blood pressure is graded by its two sides. */
export function vitalLevel(key: string, value: number | string | null | undefined): VitalLevel {
  const number = parseFloat(String(value));
  const bounds = labelOf(BOUNDS, key, undefined);
  if (bounds?.danger(number)) return 'danger';
  return bounds?.warning(number) ? 'warning' : 'normal';
}

/** The worst level among them. */
export function overallLevel(values: Readonly<Record<string, number | string | null | undefined>>): VitalLevel {
  const levels = Object.entries(values).map(([key, value]) => vitalLevel(key, value));
  return (['danger', 'warning'] as const).find((level) => levels.includes(level)) ?? 'normal';
}

/** Stored vitals under the keys that are graded. */
export const gradedVitals = ({ temp, hr, systolic, diastolic, rr, spo2 }: Vitals) => ({
  temperature: temp,
  heartRate: hr,
  systolic,
  diastolic,
  respiratoryRate: rr,
  oxygenSaturation: spo2,
});

export const VITAL_FIELDS = [
  { key: 'temperature', label: 'Temperature', unit: '°C', keyboard: 'decimal-pad', placeholder: '36.8' },
  { key: 'heartRate', label: 'Heart rate', unit: 'bpm', keyboard: 'numeric', placeholder: '72' },
  { key: 'systolic', label: 'BP systolic', unit: 'mmHg', keyboard: 'numeric', placeholder: '120' },
  { key: 'diastolic', label: 'BP diastolic', unit: 'mmHg', keyboard: 'numeric', placeholder: '80' },
  { key: 'respiratoryRate', label: 'Resp. rate', unit: '/min', keyboard: 'numeric', placeholder: '16' },
  { key: 'oxygenSaturation', label: 'SpO₂', unit: '%', keyboard: 'numeric', placeholder: '98' },
] as const;

export type VitalsFormValues = Partial<Record<(typeof VITAL_FIELDS)[number]['key'], string>>;

/** One record of vital signs as it is sent. What has no value is left out. */
export interface VitalsPayload {
  temperature?: number;
  heartRate?: number;
  /** Either side may be empty: "120/". */
  bloodPressure?: string;
  respiratoryRate?: number;
  oxygenSaturation?: number;
  painScore?: number;
  weight?: number;
  /** In mmol/L. */
  bloodSugar?: number;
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
