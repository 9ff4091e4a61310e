import { fieldsOf, isRecord, present, text, type Loose } from '@/core/base/readers';
import { timeOf } from '../answers';
import { labelOf } from '../words';
import { takenAt } from './takenAt';

/** One reading, sent bare, as text, alone in a list, or as a record with its value. */
export function extractVitalScalar(value: unknown): string {
  const [only, ...others] = Array.isArray(value) ? value : [value];
  if (others.length) return '';
  const reading = isRecord(only) ? present(only.value, only.reading, only.amount) : only;
  if (Number.isFinite(reading)) return String(reading);
  const words = typeof reading === 'string' ? reading.trim() : '';
  return words === '[object Object]' ? '' : words;
}

/** One set of vital signs as it was stored. Every reading is a text, empty where there is none. */
export interface Vitals {
  /** "120/80", or the upper value alone. */
  bp: string;
  systolic: string;
  diastolic: string;
  hr: string;
  temp: string;
  spo2: string;
  rr: string;
  weight: string;
  glucose: string;
  pain: string;
  notes: string;
  /** In epoch milliseconds: when it was taken, also where it arrived later. */
  recordedAt?: number;
  /** Every reading under its label, the blood pressure first; one that has no label goes by its own name. */
  entries: { label: string; value: string }[];
}

export function readVitals(entry: unknown): Vitals {
  const fields = fieldsOf(entry);
  const vitals = isRecord(fields.vitals) ? fields.vitals : fields;
  const bp = bloodPressure(vitals);
  const [systolic = '', diastolic = ''] = bp.split('/').map((side) => side.trim());

  const readings = new Map(bp ? [['BP', bp]] : []);
  for (const [name, value] of Object.entries(vitals)) {
    if (NO_READINGS.has(name) || (bp && PRESSURE_SIDES.has(name))) continue;
    const label = labelOf(LABELS, name, name);
    const reading = extractVitalScalar(value);
    if (reading && !readings.has(label)) readings.set(label, reading);
  }
  const under = (label: string) => readings.get(label) ?? '';
  const notes = text(fields.notes, vitals.notes) ?? '';
  return {
    bp,
    systolic,
    diastolic,
    hr: under('HR'),
    temp: under('Temp'),
    spo2: under('SpO₂'),
    rr: under('Resp'),
    weight: under('Weight'),
    glucose: under('Glucose'),
    pain: under('Pain'),
    notes,
    recordedAt: takenAt(notes, timeOf(fields.recordedAt, fields.createdAt, fields.date, vitals.recordedAt)),
    entries: [...readings].map(([label, value]) => ({ label, value })),
  };
}

const LABELS = {
  temp: 'Temp',
  temperature: 'Temp',
  hr: 'HR',
  heartRate: 'HR',
  pulseRate: 'HR',
  spo2: 'SpO₂',
  oxygenSaturation: 'SpO₂',
  rr: 'Resp',
  respiratoryRate: 'Resp',
  weight: 'Weight',
  weightKg: 'Weight',
  glucose: 'Glucose',
  bloodGlucose: 'Glucose',
  bloodSugar: 'Glucose',
  painScale: 'Pain',
  painScore: 'Pain',
};

/** What is said of the record itself, and the blood pressure, which is read by a rule of its own. */
const NO_READINGS = new Set([
  ...['enteredBy', 'enteredByRole', 'enteredByStaffId', 'enteredAtFacilityId', 'recordedBy', 'viaConnectionId'],
  ...['recordedAt', 'createdAt', 'date', 'source', 'hardwareVerified', 'kioskId', 'lastBleSyncAt', 'bleToken'],
  ...['critical', 'flagLabels', 'news2Score', 'notes', 'bloodPressure', 'bp'],
]);
const PRESSURE_SIDES = new Set(['systolic', 'diastolic', 'bloodPressureSystolic', 'bloodPressureDiastolic']);

const TREND_LENGTH = 14;

/** What the latest readings of one sign draw, the oldest first: of "120/80" the upper value, and nothing of 0, which stands for none. */
export const trendValues = (readings: readonly string[]): number[] =>
  readings
    .slice(-TREND_LENGTH)
    .map((reading) => parseFloat(reading))
    .filter((value) => value > 0);

/** The same of whole sets of vitals. A list in which an entry has no time keeps its order. */
export function vitalSeries(list: readonly Vitals[], sign: 'systolic' | 'hr' | 'temp' | 'spo2'): number[] {
  const at = ({ recordedAt }: Vitals) => recordedAt ?? NaN;
  const inOrder = list.map(at).some(Number.isNaN) ? list : [...list].sort((one, other) => at(one) - at(other));
  return trendValues(inOrder.map((vitals) => vitals[sign]));
}

const PARTS: { prefix: string; fields: string[]; unit?: string }[] = [
  { prefix: 'HR', fields: ['heartRate', 'pulseRate', 'hr'] },
  { prefix: 'Temp', fields: ['temperature', 'temp'] },
  { prefix: 'SpO₂', fields: ['spo2', 'oxygenSaturation'], unit: '%' },
  { prefix: 'RR', fields: ['respiratoryRate', 'rr'] },
  { prefix: 'Glucose', fields: ['bloodSugar', 'glucose'] },
  { prefix: 'Wt', fields: ['weight', 'weightKg'], unit: 'kg' },
  { prefix: 'Ht', fields: ['height', 'heightCm'], unit: 'cm' },
  { prefix: 'BMI', fields: ['bmi'] },
];

/** A vitals entry in one line: "BP 120/80 · HR 72 · SpO₂ 97%". */
export function formatVitalEntrySummary(entry: unknown): string {
  const fields = fieldsOf(entry);
  const vitals = isRecord(fields.vitals) ? fields.vitals : fields;
  const readings = PARTS.map(({ prefix, fields: names, unit = '' }) => {
    const reading = extractVitalScalar(present(...names.map((name) => vitals[name])));
    const missing = reading.toLowerCase().includes(unit) ? '' : unit;
    return reading && `${prefix} ${reading}${missing}`;
  });
  const pressure = bloodPressure(vitals);
  return [pressure && `BP ${pressure}`, ...readings].filter(Boolean).join(' · ') || 'Vitals recorded';
}

function bloodPressure(vitals: Loose): string {
  const sidesOf = ({ systolic, sys, diastolic, dia }: Loose) => pair(present(systolic, sys), present(diastolic, dia));
  return (
    sidesOf(fieldsOf(vitals.bloodPressure)) ||
    extractVitalScalar(vitals.bloodPressure) ||
    extractVitalScalar(vitals.bp) ||
    sidesOf(fieldsOf(vitals.bp)) ||
    pair(
      present(vitals.systolic, vitals.bloodPressureSystolic),
      present(vitals.diastolic, vitals.bloodPressureDiastolic),
    )
  );
}

/** Both values, or the upper one alone; a lower one alone says nothing. */
function pair(systolic: unknown, diastolic: unknown): string {
  const upper = extractVitalScalar(systolic);
  const lower = extractVitalScalar(diastolic);
  return upper && lower ? `${upper}/${lower}` : upper;
}
