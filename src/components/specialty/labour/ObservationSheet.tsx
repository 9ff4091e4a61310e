import { maternityApi } from '@/core/api/endpoints/maternity';
import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf, listOf } from '@/core/base/readers';
import { readNumber, UNREADABLE, valueOf } from '@/core/rules/typed';
import { plural } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Caption } from '@/ui/Caption';
import type { Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { type LabourEpisode, type LabourSheetProps, NO_LABOUR_ID } from './labour';

const OBSERVATIONS = [
  { code: 'fetalHeartRate', label: 'Fetal heart rate', unit: '/min' },
  { code: 'cervicalDilatation', label: 'Cervical dilatation', unit: 'cm' },
  { code: 'contractionsPer10Min', label: 'Contractions', unit: 'per 10 min' },
  { code: 'heartRate', label: 'Maternal pulse', unit: '/min' },
  { code: 'systolicBP', label: 'Systolic BP', unit: 'mmHg' },
  { code: 'diastolicBP', label: 'Diastolic BP', unit: 'mmHg' },
  { code: 'temperature', label: 'Temperature', unit: '°C' },
] as const;

type Code = (typeof OBSERVATIONS)[number]['code'];

/** One heart rate can't stand for two babies. */
const fieldsFor = ({ isMultiple }: LabourEpisode) =>
  OBSERVATIONS.filter(({ code }) => !(isMultiple && code === 'fetalHeartRate'));

const INTRO = 'Numeric labour-care-guide observations only. Leave a field blank to skip it.';
const OF_MULTIPLES =
  'Fetal heart rate is charted on the web console for a multiple pregnancy, where each baby has its own series.';

interface ObservationSheetProps extends LabourSheetProps {
  /** The readings have raised alerts. */
  onAlarm: (words: string) => void;
}

export function ObservationSheet({ episode, onAlarm, ...sheet }: ObservationSheetProps) {
  const facilityId = useFacilityId();

  // No range is checked here: the server judges the readings.
  const readingsOf = (values: Values<Code>) =>
    fieldsFor(episode)
      .map(({ code, label }) => ({ code, label, value: readNumber(values[code], { signed: true }) }))
      .filter(({ value }) => value !== null);

  const check = (values: Values<Code>) => {
    const readings = readingsOf(values);
    const unreadable = readings.find(({ value }) => value === UNREADABLE);
    if (!episode.id) return NO_LABOUR_ID;
    return unreadable ? `${unreadable.label} must be a number.` : !readings.length && 'Enter at least one observation.';
  };

  const send = async (values: Values<Code>) => {
    const entries = fieldsFor(episode).flatMap(({ code }) => {
      const value = valueOf(readNumber(values[code], { signed: true }));
      return value === undefined ? [] : { definitionCode: code, value };
    });
    const answer = await maternityApi.recordObservation(facilityId, episode.id, entries);
    const { alertHits, progressAlerts } = fieldsOf(answer);
    const alerts = listOf(alertHits).length + listOf(progressAlerts).length;
    if (!alerts) return `${episode.name}: Recorded ${plural(entries.length, 'observation')}`;
    const alarm = `${episode.name}: Recorded — ${plural(alerts, 'alert')} raised. Open the chart on the web console.`;
    onAlarm(alarm);
    return { variant: 'error' as const, message: alarm };
  };

  return (
    <FormSheet
      {...sheet}
      visible
      title={`Observation · ${episode.name}`}
      intro={episode.isMultiple ? `${INTRO} ${OF_MULTIPLES}` : INTRO}
      fields={fieldsFor(episode).map(({ code, label, unit }) => ({
        name: code,
        label: `${label} (${unit})`,
        keyboardType: 'decimal-pad',
        autoCapitalize: 'none',
      }))}
      check={check}
      send={send}
      submit="Save observation"
      // Her name is always said: the next woman's sheet may be open by then.
      about=""
      ok={(outcome) => outcome}
      word={(failure) => `${episode.name}: ${getErrorMessage(failure, 'Could not record this observation.')}`}
      readings={`labour ${episode.id}`}
    >
      <Caption text="Recorded against the open labour chart and evaluated immediately — an out-of-range reading raises an alert on this facility's board." />
    </FormSheet>
  );
}
