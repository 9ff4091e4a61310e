import { useState } from 'react';

import { laboratoryApi, type CriticalAlert } from '@/core/api/endpoints/laboratory';
import { useLoadParts } from '@/core/data/useLoad';
import { choicesOf } from '@/core/rules/choices';
import type { LabOrder } from '@/core/rules/labOrder';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/Choices';
import { Input } from '@/ui/Input';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';
import { useLock } from '@/ui/useLock';

import { PatientCard } from '../orders/PatientCard';
import { loadCriticalAlerts, loadDoctors, type LoggedAlert } from './criticalAlerts';

export type CriticalValue = Record<'testName' | 'value' | 'unit' | 'referenceRange', string>;

const DIRECTIONS = choicesOf(['high', 'low', 'panic']);

interface LabCriticalReadBackSheetProps {
  order: LabOrder;
  labId: string;
  /** The result that was just flagged. */
  defaults?: CriticalValue;
  onLogged: () => Promise<void>;
  onClose: () => void;
}

/** Logs a panic value, and that the doctor has read it back over the telephone. */
export function LabCriticalReadBackSheet({ order, labId, defaults, onLogged, onClose }: LabCriticalReadBackSheetProps) {
  const parts = { doctors: () => loadDoctors(labId), alerts: () => loadCriticalAlerts(labId) };
  const { doctors = [], alerts = [] } = useLoadParts(labId, {}, parts, { on: 'open' }).data ?? {};
  const { testName = '', value = '', unit = '', referenceRange = '' } = defaults ?? {};
  const { fields, bind, set } = useFields({ testName, value, unit, referenceRange, direction: 'high', note: '' });
  const [chosenDoctor, setDoctor] = useState(order.doctorId);
  const doctor = chosenDoctor ?? doctors[0]?.value ?? '';
  const { run, busy } = useAction();
  const isLocked = useLock(busy());

  const log = async () => {
    const alert: CriticalAlert = {
      labId,
      patientId: order.patientId ?? null,
      testName: fields.testName.trim(),
      value: fields.value.trim(),
      unit: fields.unit.trim(),
      referenceRange: fields.referenceRange.trim(),
      criticalDirection: fields.direction,
      notifiedDoctor: doctor.trim(),
      readBackNote: fields.note.trim() || undefined,
    };
    const isDone = await run('log', () => laboratoryApi.createCriticalAlert(order.resultId ?? order.id, alert), {
      check: () =>
        !(alert.notifiedDoctor && alert.testName && alert.value) &&
        'Doctor ID, test name, and critical value are required.',
      ok: 'Critical-value alert & read-back logged',
      fail: 'Could not log critical-value read-back',
      buzz: 'success',
      refresh: onLogged,
    });
    if (isDone) onClose();
  };

  return (
    <Sheet visible onClose={onClose} title="Critical-Value Read-Back Log" locked={isLocked}>
      <Stack>
        <Caption text="ISO 15189 panic-value protocol: notify the attending doctor and record telephone read-back verification." />
        <PatientCard order={order} />
        {doctors.length > 0 && (
          <Choices label="Attending / Notified Doctor" options={doctors} value={doctor} onChange={setDoctor} />
        )}
        <Input
          label="Doctor User ID"
          placeholder="Ordering or facility doctor ID"
          autoCapitalize="none"
          value={doctor}
          onChangeText={setDoctor}
        />
        <Input label="Critical Analyte / Test" placeholder="e.g. Potassium (K+)" {...bind('testName')} />
        <Row equal>
          <Input label="Value" placeholder="e.g. 6.8" {...bind('value')} />
          <Input label="Unit" placeholder="mmol/L" autoCapitalize="none" {...bind('unit')} />
        </Row>
        <Input label="Reference Range" placeholder="3.5 - 5.1 mmol/L" {...bind('referenceRange')} />
        <Choices
          label="Direction"
          hideLabel
          options={DIRECTIONS}
          value={fields.direction}
          onChange={(direction) => set('direction', direction)}
        />
        <Input
          label="Read-back confirmation note"
          placeholder="e.g. Called Dr. Bello; K+ 6.8 mmol/L repeated back at 14:05"
          multiline
          {...bind('note')}
        />
        <Button label="Log Critical Alert & Read-Back" variant="danger" size="lg" loading={busy()} onPress={log} />
        {alerts.length > 0 && <RecentAlerts alerts={alerts} />}
        <Button label="Close" variant="ghost" disabled={isLocked} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

const RecentAlerts = ({ alerts }: { alerts: LoggedAlert[] }) => (
  <Section title={`Recent Lab Critical Alerts (${alerts.length})`}>
    {alerts.slice(0, 4).map(({ finding, isAcknowledged, readBack }, place) => (
      <Card key={place} gap="xs" elevation="none">
        <Row between>
          <Text variant="label" grow>
            {finding}
          </Text>
          <StatusBadge label={isAcknowledged ? 'Acked' : 'Awaiting Ack'} tone={isAcknowledged ? 'success' : 'urgent'} />
        </Row>
        {!!readBack && <Caption text={`Read-back: ${readBack}`} />}
      </Card>
    ))}
  </Section>
);
