import type { BleSensorType } from '@/core/ble/sensors';

import { labelOf } from '../words';

/** All that the app knows of a vital sign. */
export interface VitalSign {
  /** At its field. */
  label: string;
  unit: string;
  placeholder?: string;
  /** Else "numeric". */
  keyboard?: 'decimal-pad';
  /** Two numbers in one field, sent as they were typed. */
  isPressure?: true;
  /** From 0 to 10, and pressed instead of typed. */
  isScore?: true;
  /** More than anybody has: it was measured in °F or mg/dL, or lacks its point. */
  most?: number;
  danger?: (value: number) => boolean;
  warning?: (value: number) => boolean;
  /** What can measure it. */
  sensor?: BleSensorType;

  /** In a list of readings. */
  tag: string;
  /** Where a consultation lists it, if not by its tag. */
  tagInVisit?: string;
  /** Where readings stand in one line, if not by its tag; false where the line goes without it. */
  tagInLine?: string | false;
  /** Its chart, and the least that this spans, so that small changes look small. */
  trend?: { title: string; colour: 'danger' | 'warning' | 'secondary' | 'success' | 'primary'; leastSpan: number };

  /** Under which answers carry it; the first that has a value counts. The blood pressure has a rule of its own. */
  names?: readonly string[];
  /** By which walk-ins and consultations take it, where that isn't its own name. */
  short?: string;
}

/** In the order in which a line tells them. A new sign is a row here, and its name in each form below that asks for it. */
const SIGNS = {
  bloodPressure: {
    label: 'Blood pressure',
    unit: 'mmHg',
    placeholder: '120/80',
    isPressure: true,
    sensor: 'bp_cuff',
    tag: 'BP',
    short: 'bp',
  },
  systolic: {
    label: 'BP systolic',
    unit: 'mmHg',
    placeholder: '120',
    danger: (value) => value < 90 || value >= 180,
    warning: (value) => value < 100 || value >= 140,
    sensor: 'bp_cuff',
    tag: 'BP',
    trend: { title: 'Blood pressure (systolic)', colour: 'danger', leastSpan: 40 },
  },
  diastolic: {
    label: 'BP diastolic',
    unit: 'mmHg',
    placeholder: '80',
    danger: (value) => value < 50 || value >= 120,
    warning: (value) => value >= 90,
    sensor: 'bp_cuff',
    tag: 'BP',
  },
  heartRate: {
    label: 'Heart rate',
    unit: 'bpm',
    placeholder: '72',
    danger: (value) => value < 40 || value > 130,
    warning: (value) => value < 50 || value > 110,
    tag: 'HR',
    trend: { title: 'Heart rate', colour: 'warning', leastSpan: 40 },
    names: ['heartRate', 'pulseRate', 'hr'],
    short: 'hr',
  },
  temperature: {
    label: 'Temperature',
    unit: '°C',
    placeholder: '36.8',
    keyboard: 'decimal-pad',
    most: 45,
    danger: (value) => value >= 39.5,
    warning: (value) => value >= 38 || value < 35,
    sensor: 'ir_thermometer',
    tag: 'Temp',
    trend: { title: 'Temperature', colour: 'secondary', leastSpan: 3 },
    names: ['temperature', 'temp'],
    short: 'temp',
  },
  oxygenSaturation: {
    label: 'SpO₂',
    unit: '%',
    placeholder: '98',
    most: 100,
    danger: (value) => value < 90,
    warning: (value) => value < 92,
    sensor: 'pulse_oximeter',
    tag: 'SpO₂',
    trend: { title: 'Oxygen saturation', colour: 'success', leastSpan: 10 },
    names: ['spo2', 'oxygenSaturation'],
    short: 'spo2',
  },
  respiratoryRate: {
    label: 'Resp. rate',
    unit: '/min',
    placeholder: '16',
    danger: (value) => value < 8 || value > 30,
    warning: (value) => value < 12 || value > 24,
    tag: 'RR',
    tagInVisit: 'Resp',
    names: ['respiratoryRate', 'rr'],
    short: 'rr',
  },
  bloodSugar: {
    label: 'Blood sugar',
    unit: 'mmol/L',
    placeholder: '5.5',
    keyboard: 'decimal-pad',
    most: 34,
    sensor: 'glucose_meter',
    tag: 'Glucose',
    names: ['bloodSugar', 'glucose', 'bloodGlucose'],
    short: 'glucose',
  },
  weight: {
    label: 'Weight',
    unit: 'kg',
    placeholder: '70',
    keyboard: 'decimal-pad',
    tag: 'Weight',
    tagInLine: 'Wt',
    names: ['weight', 'weightKg'],
  },
  painScore: {
    label: 'Pain score',
    unit: '/10',
    isScore: true,
    tag: 'Pain',
    tagInLine: false,
    names: ['painScore', 'painScale'],
  },
} as const satisfies Record<string, VitalSign>;

export type VitalName = keyof typeof SIGNS;

export const VITAL_SIGNS: Readonly<Record<VitalName, VitalSign>> = SIGNS;
export const VITAL_NAMES = Object.keys(SIGNS) as VitalName[];

/**
 * Which signs are asked for where, line by line. What was taken in a ward or a home is listed there in the same order; a
 * consultation lists whatever was recorded. `walkIn` is also the care station's, and what it can't do without stands in its
 * `walkInVitals.ts`.
 */
export const VITAL_FORMS = {
  hospital: [
    ['temperature', 'heartRate'],
    ['systolic', 'diastolic'],
    ['respiratoryRate', 'oxygenSaturation'],
    ['painScore'],
  ],
  carehome: [['bloodPressure'], ['heartRate', 'temperature'], ['oxygenSaturation', 'weight'], ['bloodSugar']],
  walkIn: [['bloodPressure'], ['temperature', 'heartRate'], ['oxygenSaturation', 'weight']],
  consultation: [['bloodPressure'], ['temperature', 'heartRate'], ['oxygenSaturation']],
  /** Of a patient's records, which only lists them. */
  summary: [['bloodPressure', 'heartRate', 'temperature', 'oxygenSaturation', 'respiratoryRate', 'weight']],
} satisfies Record<string, VitalName[][]>;

export type VitalsForm = keyof typeof VITAL_FORMS;

/** What is sent and listed: the blood pressure whole, though it may have been typed in two fields. */
export type Measured = Exclude<VitalName, 'systolic' | 'diastolic'>;

export type VitalsBody = { [Name in Measured]?: Name extends 'bloodPressure' ? string : number };

type ShortName<Name extends Measured> = (typeof SIGNS)[Name] extends { short: infer Short extends string }
  ? Short
  : Name;

/** The same under the names by which walk-ins and consultations take it. */
export type ShortVitals = { [Name in Measured as ShortName<Name>]?: VitalsBody[Name] };

export const shortVitals = (vitals: VitalsBody): ShortVitals =>
  Object.fromEntries(
    Object.entries(vitals).map(([name, value]) => [labelOf(VITAL_SIGNS, name, undefined)?.short ?? name, value]),
  );

export const fieldsIn = (form: VitalsForm): VitalName[] => VITAL_FORMS[form].flat();

export const measuredIn = (form: VitalsForm): Measured[] =>
  fieldsIn(form).flatMap((name) => (name === 'systolic' ? 'bloodPressure' : name === 'diastolic' ? [] : name));

/** "HR 72 bpm", "SpO₂ 97%", "BP 120/80". */
export function readingText(name: Measured, reading: string): string {
  const { tag, unit, isPressure } = VITAL_SIGNS[name];
  if (isPressure) return `${tag} ${reading}`;
  return `${tag} ${reading}${/^[a-z]/.test(unit) ? ' ' : ''}${unit}`;
}
