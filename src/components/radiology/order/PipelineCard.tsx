import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/Input';
import { Row } from '@/ui/Row';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { useFields } from '@/ui/useFields';

import type { Report } from '../reports/useReport';
import { OrderSheet } from './OrderSheet';
import type { OrderDesk } from './useOrderDesk';

/** The way through the examination room. Which stage may follow which is for the server to say. */
export function PipelineCard({ desk, report }: { desk: OrderDesk; report: Report }) {
  const { order, write, isBusy } = desk;
  const { id } = order;
  const [station, setStation] = useState('');

  const push = () => {
    const body = { scheduledStation: station.trim() || undefined, modality: order.studies[0]?.modality };
    void write(() => radiologyStaffApi.mwlPush(id, body), {
      ok: (answer) => `MWL pushed (${firstStr(fieldsOf(answer).accessionNumber) ?? 'ACC ready'})`,
      fail: 'PACS MWL push unavailable — you can still report manually',
    });
  };
  const stage = (label: string, ok: string, send: () => Promise<unknown>) => ({
    label,
    onPress: () => write(send, { ok }),
  });
  const imageCount = report.images.length || undefined;
  const texts = {
    reportFindings: report.texts.findings || undefined,
    impression: report.texts.impression || undefined,
  };

  return (
    <Card title="MWL & 4-Stage Exam Pipeline" gap="md">
      <Row>
        <Stack grow>
          <Input
            label="DICOM Station (optional)"
            placeholder="US_ROOM_1 / CT1"
            autoCapitalize="characters"
            value={station}
            onChangeText={setStation}
          />
        </Stack>
        <Stack>
          <Button label="Push MWL" variant="secondary" size="sm" disabled={isBusy} onPress={push} />
        </Stack>
      </Row>
      <SmallButtons
        variant="outline"
        disabled={isBusy}
        buttons={[
          { label: 'Schedule', onPress: () => desk.open('schedule') },
          stage('1. Check-In', 'Patient checked in', () => radiologyStaffApi.checkIn(id)),
          stage('2. Procedure Done', 'Procedure completed', () =>
            radiologyStaffApi.procedureComplete(id, { imageCount }),
          ),
          stage('3. Report Complete', 'Report stage marked complete', () =>
            radiologyStaffApi.reportComplete(id, texts),
          ),
          stage('4. Forward Results', 'Results forwarded to clinician & patient', () =>
            radiologyStaffApi.forwardResults(id),
          ),
        ]}
      />
      <ScheduleSheet desk={desk} />
    </Card>
  );
}

export function StatusActions({ desk: { order, write, isBusy, open } }: { desk: OrderDesk }) {
  const isUnderWay = order.status === 'in_progress';
  const start = () => write(() => radiologyStaffApi.updateStatus(order.id, 'in_progress'), { ok: 'Exam started' });
  const cancel = () =>
    write(() => radiologyStaffApi.updateStatus(order.id, 'cancelled'), {
      ok: { message: 'Order cancelled', variant: 'info' },
    });
  return (
    <Stack gap="sm">
      {!isUnderWay && <Button label="Start exam" disabled={isBusy} onPress={start} />}
      <Button
        label="Save preliminary report"
        variant={isUnderWay ? 'primary' : 'outline'}
        disabled={isBusy}
        onPress={() => open('report')}
      />
      <Button label="Cancel order" variant="ghost" disabled={isBusy} onPress={cancel} />
    </Stack>
  );
}

function ScheduleSheet({ desk }: { desk: OrderDesk }) {
  const { fields, bind } = useFields({ at: '', notes: '' });
  const at = fields.at.trim();
  const schedule = () =>
    desk.write(() => radiologyStaffApi.schedule(desk.order.id, at, fields.notes.trim() || undefined), {
      check: () => !at && 'Enter scheduled date & time (ISO or YYYY-MM-DD HH:mm)',
      ok: 'Appointment scheduled — patient notified',
      fail: 'Could not schedule exam',
      then: desk.close,
    });
  return (
    <OrderSheet
      desk={desk}
      name="schedule"
      title="Schedule Exam Appointment"
      submit="Confirm Schedule"
      sending="Scheduling…"
      onSubmit={schedule}
    >
      <Input label="Scheduled Date & Time (ISO)" placeholder="2026-11-26T10:30:00Z" {...bind('at')} />
      <Input label="Prep / Station Notes (optional)" placeholder="Full bladder; Room 1" {...bind('notes')} />
    </OrderSheet>
  );
}
