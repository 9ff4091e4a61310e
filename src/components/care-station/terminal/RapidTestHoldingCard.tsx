import { useEffect, useEffectEvent } from 'react';

import { diagnosticsStepInApi } from '@/core/api/endpoints/careStations';
import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { CardHead } from '@/ui/CardHead';
import { Divider } from '@/ui/Divider';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { compact } from '@/ui/sending/useFields';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { isStationDevice, requireStepIn } from '../station/identity';
import { useStation, useStationState } from '../station/station';
import { IncubationTimer } from './IncubationTimer';
import { endIncubation, startIncubation } from './incubationAlarm';
import type { CassetteReading, Incubation, RapidTestOrder } from './terminal';

interface RapidTestHoldingCardProps {
  order: RapidTestOrder;
  onResultsSubmitted?: () => unknown;
}

/** Times the cassettes that the doctor has ordered, and takes their readings in the name of whoever read them. */
export function RapidTestHoldingCard({ order, onResultsSubmitted }: RapidTestHoldingCardProps) {
  const station = useStation();
  const { set } = station;
  const { orderId } = order;
  const incubation = useStationState((state) => state.incubation);
  const { run, busy } = useAction();

  const begin = useEffectEvent(() => {
    if (station.get().incubation?.orderId !== orderId) set({ incubation: startIncubation(order) });
  });
  useEffect(() => begin(), [orderId]);
  if (incubation?.orderId !== orderId) return null;

  const { readings } = incubation;
  const lines = order.tests.map(({ key }) => {
    const { result = '', notes } = readings[key] ?? {};
    return { testKey: key, result: result.trim(), ...compact<CassetteReading>({ notes }) };
  });
  const change = (changed: Partial<Incubation>) =>
    set((state) => ({ incubation: state.incubation && { ...state.incubation, ...changed } }));

  const send = () => {
    const api = isStationDevice() ? diagnosticsStepInApi : diagnosticsApi;
    const submit = async () => {
      await api.submitResults(orderId, lines);
      endIncubation(orderId);
    };
    return run('results', submit, {
      ok: { message: '✅ Rapid test results submitted! Returning to doctor consultation…' },
      fail: 'Failed to submit test results. Please try again.',
      say: toast.info,
      refresh: onResultsSubmitted,
    });
  };

  return (
    <Stack>
      <IncubationTimer order={order} incubation={incubation} onAnnounced={() => change({ isAnnounced: true })} />
      <Text variant="label">Cassette Results & Findings</Text>
      {order.tests.map((test) => (
        <TestReading
          key={test.key}
          test={test}
          reading={readings[test.key] ?? {}}
          onChange={(changed) =>
            change({ readings: { ...readings, [test.key]: { ...readings[test.key], ...changed } } })
          }
        />
      ))}
      <Button
        label={busy() ? 'Submitting results…' : 'Submit Results & Resume Doctor Call'}
        disabled={busy() || lines.some(({ result }) => !result)}
        onPress={() => void (requireStepIn(station, send) && send())}
      />
      <Caption text="Results upload directly into consultation chart and return queue to live doctor call." center />
    </Stack>
  );
}

/** The tests that give a value instead of a line, each with an example. */
const MEASURED = { blood_glucose: 'e.g. 110 mg/dL', pcv: 'e.g. 38%' };
const CASSETTE_READINGS = ['Positive (+)', 'Negative (-)', 'Invalid / Retest'].map((value) => ({
  value,
  label: value,
}));

interface TestReadingProps {
  test: RapidTestOrder['tests'][number];
  reading: CassetteReading;
  onChange: (changed: CassetteReading) => void;
}

function TestReading({ test: { key, name, isReferral }, reading, onChange }: TestReadingProps) {
  const example = labelOf(MEASURED, key, undefined);
  return (
    <Stack role="group" aria-label={name}>
      <Divider />
      <CardHead title={name}>
        <StatusBadge label={isReferral ? 'Referral' : '10-Min POCT'} tone={isReferral ? 'warning' : 'success'} />
      </CardHead>
      {example ? (
        <Input
          label="Quantitative Measurement Value"
          placeholder={example}
          value={reading.result ?? ''}
          onChangeText={(result) => onChange({ result })}
        />
      ) : (
        <Choices
          label="Cassette Line Reading:"
          options={CASSETTE_READINGS}
          value={reading.result ?? null}
          onChange={(result) => onChange({ result })}
        />
      )}
      <Input
        label="Observation / Cassette Batch Notes (Optional)"
        placeholder="e.g. Strong faint line, Lot #MRD2604"
        value={reading.notes ?? ''}
        onChangeText={(notes) => onChange({ notes })}
      />
    </Stack>
  );
}
