import { fieldsOf, isRecord, present, text, type Loose } from '@/core/base/readers';
import { timeOf } from '../answers';
import { labelOf } from '../words';
import { takenAt } from './takenAt';
import { VITAL_NAMES, VITAL_SIGNS, type VitalName, type VitalSign } from './vitalSigns';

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
export interface Vitals extends Record<VitalName, string> {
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
  const signs = Object.fromEntries(
    VITAL_NAMES.map((name) => [name, readings.get(tagOf(VITAL_SIGNS[name])) ?? '']),
  ) as Record<VitalName, string>;
  const notes = text(fields.notes, vitals.notes) ?? '';
  return {
    ...signs,
    bloodPressure: bp,
    systolic,
    diastolic,
    notes,
    recordedAt: takenAt(notes, timeOf(fields.recordedAt, fields.createdAt, fields.date, vitals.recordedAt)),
    entries: [...readings].map(([label, value]) => ({ label, value })),
  };
}

const tagOf = ({ tag, tagInVisit = tag }: VitalSign) => tagInVisit;

const LABELS = Object.fromEntries(
  Object.values(VITAL_SIGNS).flatMap((sign) => sign.names?.map((name) => [name, tagOf(sign)]) ?? []),
);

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
export function vitalSeries(list: readonly Vitals[], sign: VitalName): number[] {
  const at = ({ recordedAt }: Vitals) => recordedAt ?? NaN;
  const inOrder = list.map(at).some(Number.isNaN) ? list : [...list].sort((one, other) => at(one) - at(other));
  return trendValues(inOrder.map((vitals) => vitals[sign]));
}

/** Nobody is asked for them here, though they may have been recorded elsewhere. */
const BODY_MEASURES = [
  { tagInLine: 'Ht', unit: 'cm', names: ['height', 'heightCm'] },
  { tagInLine: 'BMI', unit: '', names: ['bmi'] },
];
/** The others go without saying. */
const UNITS_IN_LINE = ['%', 'kg', 'cm'];

/** A vitals entry in one line: "BP 120/80 · HR 72 · SpO₂ 97%". */
export function formatVitalEntrySummary(entry: unknown): string {
  const fields = fieldsOf(entry);
  const vitals = isRecord(fields.vitals) ? fields.vitals : fields;
  const readings = [...Object.values(VITAL_SIGNS), ...BODY_MEASURES].map((sign: Partial<VitalSign>) => {
    const { tag, tagInLine = tag, unit = '', names = [] } = sign;
    const reading = extractVitalScalar(present(...names.map((name) => vitals[name])));
    const isUnitMissing = UNITS_IN_LINE.includes(unit) && !reading.toLowerCase().includes(unit);
    return tagInLine && reading && `${tagInLine} ${reading}${isUnitMissing ? unit : ''}`;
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
