import { text, type Loose } from '@/core/base/readers';
import { extractVitalScalar, readVitals } from '@/core/rules/clinical/vitals';

import { calculateClientNews2 } from './news2';

type Measure = [label: string, field: string, unit: string];

const TEMPERATURE: Measure = ['Temp', 'temperature', '°C'];
const PULSE: Measure = ['HR', 'heartRate', 'bpm'];
const PRESSURE: Measure = ['BP', 'bloodPressure', 'mmHg'];
const SATURATION: Measure = ['SpO₂', 'oxygenSaturation', '%'];

const ON_THE_WARD: Measure[] = [
  TEMPERATURE,
  PULSE,
  PRESSURE,
  ['RR', 'respiratoryRate', '/min'],
  SATURATION,
  ['Pain', 'painScore', '/10'],
];
const IN_A_HOME: Measure[] = [
  PRESSURE,
  PULSE,
  TEMPERATURE,
  SATURATION,
  ['Weight', 'weight', 'kg'],
  ['Glucose', 'bloodSugar', 'mmol/L'],
];

export type Reading = ReturnType<typeof readReading>;
export type AdmissionVitalsRecord = ReturnType<typeof readAdmissionVitals>;

function readReading(entry: Loose, measures: Measure[]) {
  const signs = readVitals(entry);
  return {
    signs,
    at: signs.recordedAt,
    pills: measures.flatMap(([label, field, unit]) => {
      const value = extractVitalScalar(entry[field]);
      return value ? [{ label, value: `${value} ${unit}` }] : [];
    }),
    notes: text(entry.notes),
  };
}

/** One that waited for a signal may have arrived after a later one. */
export const latestFirst = <Taken extends Pick<Reading, 'at'>>(readings: Taken[]): Taken[] =>
  readings.sort((one, other) => (other.at ?? 0) - (one.at ?? 0));

export const readResidentVitals = (entry: Loose) => readReading(entry, IN_A_HOME);

export function readAdmissionVitals(entry: Loose) {
  const news2 = calculateClientNews2(entry);
  const of = (field: string) => (entry[field] === '' ? '' : extractVitalScalar(entry[field]) || '--');
  return {
    ...readReading(entry, ON_THE_WARD),
    news2,
    /** As a doctor writes it into a round. */
    line: `T ${of('temperature')}°C, HR ${of('heartRate')} bpm, BP ${of('bloodPressure')} mmHg, RR ${of('respiratoryRate')}/min, SpO2 ${of('oxygenSaturation')}%, NEWS2 ${news2.score}${news2.missing.length ? ' (incomplete)' : ''}`,
  };
}
