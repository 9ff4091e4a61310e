import { useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { useLoad } from '@/core/data/useLoad';
import { choicesOf } from '@/core/rules/choices';
import { deviationOf } from '@/core/rules/lab/referenceRange';
import { isFilled } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Section } from '@/ui/Section';
import type { Field, Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { StatusBadge } from '@/ui/StatusBadge';

import { PatientCard } from '../orders/PatientCard';
import type { OrderSheetProps } from '../orders/sheetProps';
import { loadCriticalAlerts, loadDoctors, loadResultId, type LoggedAlert } from './criticalAlerts';

export type CriticalValue = Record<'testName' | 'value' | 'unit' | 'referenceRange', string>;

type Name = keyof CriticalValue | 'direction' | 'note';

const FIELDS: Field<Name>[] = [
  { name: 'testName', label: 'Critical Analyte / Test', placeholder: 'e.g. Potassium (K+)' },
  { name: 'value', label: 'Value', placeholder: 'e.g. 6.8', half: true },
  { name: 'unit', label: 'Unit', placeholder: 'mmol/L', autoCapitalize: 'none', half: true },
  { name: 'referenceRange', label: 'Reference Range', placeholder: '3.5 - 5.1 mmol/L' },
  { name: 'direction', label: 'Direction', hideLabel: true, options: choicesOf(['high', 'low', 'panic']) },
  {
    name: 'note',
    label: 'Read-back confirmation note',
    placeholder: 'e.g. Called Dr. Bello; K+ 6.8 mmol/L repeated back at 14:05',
    multiline: true,
  },
];

interface LabCriticalReadBackSheetProps extends OrderSheetProps {
  /** What the alert is filed under; looked up where it isn't known yet. */
  resultId?: string;
  /** The result that was flagged. */
  defaults?: CriticalValue;
  /** The alert is logged, whoever is still looking. */
  onSent?: () => void;
}

/** Logs a panic value, and that the doctor has read it back over the telephone. */
export function LabCriticalReadBackSheet(props: LabCriticalReadBackSheetProps) {
  const { order, labId, resultId, defaults, onSent, refresh, onClose } = props;
  // Apart, so that whom to call never waits for what was logged before.
  const { data: doctors = [] } = useLoad(labId, () => loadDoctors(labId), { on: 'open' });
  const { data: alerts = [] } = useLoad(labId, () => loadCriticalAlerts(labId), { on: 'open' });
  const [chosenDoctor, setDoctor] = useState(order.doctorId);
  const doctor = chosenDoctor ?? doctors[0]?.value ?? '';

  const log = async ({ testName, value, unit, referenceRange, direction, note }: Values<Name>) => {
    await laboratoryApi.createCriticalAlert(resultId ?? (await loadResultId(labId, order.id)), {
      labId,
      patientId: order.patientId ?? null,
      testName: testName.trim(),
      value: value.trim(),
      unit: unit.trim(),
      referenceRange: referenceRange.trim(),
      criticalDirection: direction,
      notifiedDoctor: doctor.trim(),
      readBackNote: note.trim() || undefined,
    });
    onSent?.();
  };

  return (
    <FormSheet
      visible
      onClose={onClose}
      title="Critical-Value Read-Back Log"
      intro="ISO 15189 panic-value protocol: notify the attending doctor and record telephone read-back verification."
      above={
        <>
          <PatientCard order={order} />
          {doctors.length > 0 && (
            <Choices
              label="Attending / Notified Doctor"
              oneLine
              options={doctors}
              value={doctor}
              onChange={setDoctor}
            />
          )}
          <Input
            label="Doctor User ID"
            placeholder="Ordering or facility doctor ID"
            autoCapitalize="none"
            value={doctor}
            onChangeText={setDoctor}
          />
        </>
      }
      fields={FIELDS}
      // A low potassium must not reach the doctor as a high one.
      initial={{
        ...defaults,
        direction: (defaults && deviationOf(defaults.value, defaults.referenceRange, defaults.unit)) ?? 'panic',
      }}
      check={({ testName, value }) =>
        ![doctor, testName, value].every(isFilled) && 'Doctor ID, test name, and critical value are required.'
      }
      send={log}
      submit="Log Critical Alert & Read-Back"
      submitVariant="danger"
      ok="Critical-value alert & read-back logged"
      fail="Could not log critical-value read-back"
      buzz="success"
      refresh={refresh}
      below={alerts.length > 0 && <RecentAlerts alerts={alerts} />}
      cancel="Close"
      thing={`read-back ${order.id} ${defaults?.testName ?? ''} ${defaults?.value ?? ''}`}
    />
  );
}

const RecentAlerts = ({ alerts }: { alerts: LoggedAlert[] }) => (
  <Section title={`Recent Lab Critical Alerts (${alerts.length})`}>
    {alerts.slice(0, 4).map(({ finding, isAcknowledged, readBack }, place) => (
      <Card key={place} elevation="none">
        <CardHead title={finding} caption={readBack && `Read-back: ${readBack}`}>
          <StatusBadge label={isAcknowledged ? 'Acked' : 'Awaiting Ack'} tone={isAcknowledged ? 'success' : 'urgent'} />
        </CardHead>
      </Card>
    ))}
  </Section>
);
