/*
 * Turns raw vitals entries into what the screens show: the signs, their time, labelled pills and
 * notes. Residents and admissions share readReading and differ in the form that picks the pills;
 * an admission also gets its NEWS2 assessment and a one-line summary. latestFirst sorts the array
 * it is given in place, and counts a reading without a time as 0.
 */
import { text, type Loose } from '@/core/base/readers';
import { measuredIn, VITAL_SIGNS, type VitalsForm } from '@/core/rules/clinical/vitalSigns';
import { extractVitalScalar, readVitals } from '@/core/rules/clinical/vitals';

import { calculateClientNews2 } from './news2';

export type Reading = ReturnType<typeof readReading>;
export type AdmissionVitalsRecord = ReturnType<typeof readAdmissionVitals>;

function readReading(entry: Loose, form: VitalsForm) {
  const signs = readVitals(entry);
  return {
    signs,
    at: signs.recordedAt,
    pills: measuredIn(form).flatMap((name) => {
      const { tag, unit } = VITAL_SIGNS[name];
      const value = extractVitalScalar(entry[name]);
      // A sign without a value gets no pill, rather than an empty one.
      return value ? [{ label: tag, value: `${value} ${unit}` }] : [];
    }),
    notes: text(entry.notes),
  };
}

/** One that waited for a signal may have arrived after a later one. */
export const latestFirst = <Taken extends Pick<Reading, 'at'>>(readings: Taken[]): Taken[] =>
  readings.sort((one, other) => (other.at ?? 0) - (one.at ?? 0));

export const readResidentVitals = (entry: Loose) => readReading(entry, 'carehome');

export function readAdmissionVitals(entry: Loose) {
  const news2 = calculateClientNews2(entry);
  // An empty string stays empty in the line, while any other field that yields no value reads as
  // --, as in "HR -- bpm".
  const of = (field: string) => (entry[field] === '' ? '' : extractVitalScalar(entry[field]) || '--');
  return {
    ...readReading(entry, 'hospital'),
    news2,
    /** As a doctor writes it into a round. */
    line: `T ${of('temperature')}°C, HR ${of('heartRate')} bpm, BP ${of('bloodPressure')} mmHg, RR ${of('respiratoryRate')}/min, SpO2 ${of('oxygenSaturation')}%, NEWS2 ${news2.score}${news2.missing.length ? ' (incomplete)' : ''}`,
  };
}
