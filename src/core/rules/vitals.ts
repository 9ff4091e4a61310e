/*
 * Turns a vitals entry of uncertain shape into one line of text. Each value goes through
 * `extractVitalScalar`, which answers an empty string for anything that isn't a single reading;
 * the callers lean on that to try the next source or leave a part out.
 */
import { fieldsOf, isRecord, present } from '@/core/base/readers';

/** One reading, sent bare, as text, alone in a list, or as a record with its value. */
export function extractVitalScalar(value: unknown): string {
  const [only, ...others] = Array.isArray(value) ? value : [value];
  // Two readings in one list give no hint which one counts, so neither is shown.
  if (others.length) return '';
  const reading = isRecord(only) ? present(only.value, only.reading, only.amount) : only;
  // `Number.isFinite` doesn't convert, so numeric text such as " 80 " falls through to be trimmed,
  // and NaN is dropped.
  if (Number.isFinite(reading)) return String(reading);
  const words = typeof reading === 'string' ? reading.trim() : '';
  return words === '[object Object]' ? '' : words;
}

/**
 * The order here is the order in the summary, after blood pressure. `fields` are alternative names
 * for one reading. Units must be in lower case, as they are looked for in the lower-cased reading.
 */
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
  // When there is a nested `vitals` record, readings beside it on the entry are not looked at.
  const vitals = isRecord(fields.vitals) ? fields.vitals : fields;
  const readings = PARTS.map(({ prefix, fields: names, unit = '' }) => {
    const reading = extractVitalScalar(present(...names.map((name) => vitals[name])));
    // A unit already typed is not repeated: "60 KG" contains "kg" and stays, 170 becomes "170cm".
    // Without a unit the search is for an empty string, which is found in any text, so nothing is
    // added.
    const missing = reading.toLowerCase().includes(unit) ? '' : unit;
    return reading && `${prefix} ${reading}${missing}`;
  });
  const pressure = bloodPressure(vitals);
  return [pressure && `BP ${pressure}`, ...readings].filter(Boolean).join(' · ') || 'Vitals recorded';
}

function bloodPressure(vitals: Record<string, unknown>): string {
  const nested = fieldsOf(vitals.bloodPressure);
  // The first source that gives text wins, and sources are not mixed: a nested systolic of 120
  // without its diastolic reads "120", even if a diastolic stands elsewhere in the entry.
  return (
    pair(present(nested.systolic, nested.sys), present(nested.diastolic, nested.dia)) ||
    extractVitalScalar(vitals.bloodPressure) ||
    extractVitalScalar(vitals.bp) ||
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
