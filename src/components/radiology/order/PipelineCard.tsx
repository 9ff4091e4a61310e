import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { fieldsOf } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { SmallButtons } from '@/ui/lists/SmallButtons';

import type { Report } from '../reports/useReport';
import { ScheduleSheet } from './ScheduleSheet';
import type { OrderDesk } from './useOrderDesk';

/** The way through the examination room. Which stage may follow which is for the server to say. */
export function PipelineCard({ desk, report }: { desk: OrderDesk; report: Report }) {
  const { order, write } = desk;
  const { id } = order;
  const [station, setStation] = useState('');

  const push = () => {
    const body = { scheduledStation: station.trim() || undefined, modality: order.studies[0]?.modality };
    void write('step', () => radiologyStaffApi.mwlPush(id, body), {
      ok: (answer) => `MWL pushed (${firstStr(fieldsOf(answer).accessionNumber) ?? 'ACC ready'})`,
      fail: 'PACS MWL push unavailable — you can still report manually',
    });
  };
  const stage = (label: string, ok: string, send: () => Promise<unknown>) => ({
    label,
    onPress: () => write('step', send, { ok }),
  });
  const imageCount = report.images.length || undefined;
  const { findings, impression } = report.latest;
  const said = { reportFindings: findings || undefined, impression: impression || undefined };

  return (
    <Card title="MWL & 4-Stage Exam Pipeline" gap="md">
      <Input
        label="DICOM Station (optional)"
        placeholder="US_ROOM_1 / CT1"
        autoCapitalize="characters"
        value={station}
        onChangeText={setStation}
      />
      <SmallButtons
        variant="outline"
        disabled={desk.isExamining}
        buttons={[
          { label: 'Push MWL', variant: 'secondary', onPress: push },
          { label: 'Schedule', onPress: () => desk.open('schedule') },
          stage('1. Check-In', 'Patient checked in', () => radiologyStaffApi.checkIn(id)),
          stage('2. Procedure Done', 'Procedure completed', () =>
            radiologyStaffApi.procedureComplete(id, { imageCount }),
          ),
          stage('3. Report Complete', 'Report stage marked complete', () => radiologyStaffApi.reportComplete(id, said)),
          stage('4. Forward Results', 'Results forwarded to clinician & patient', () =>
            radiologyStaffApi.forwardResults(id),
          ),
        ]}
      />
      <Caption
        tone="warning"
        text={report.hasUnsaved && 'The report has text that is not saved yet. "Report Complete" sends it along.'}
      />
      <ScheduleSheet desk={desk} />
    </Card>
  );
}
