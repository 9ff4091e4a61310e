import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { dots } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { timesIn, useSheetDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import type { Chart } from '../admission/useChart';
import { notesBy } from '../notes/note';
import { paragraphs } from '../notes/round';
import { PriorityBadge } from '../PriorityBadge';
import { FindingsCard } from './FindingsCard';
import { isCritical, type LabWork, reviewBlock, specimenWords } from './labWork';
import type { InpatientOrder } from './orders';

interface InpatientLabResultSheetProps {
  chart: Chart;
  order: InpatientOrder;
  lab: LabWork;
  onClose: () => void;
}

/** One laboratory order's results, and the note in which the ward says what it makes of them. */
export function InpatientLabResultSheet({ chart, order, lab, onClose }: InpatientLabResultSheetProps) {
  const subject = `lab note ${order.id}`;
  const me = useAuthStore(({ user }) => user);
  const [note, setNote, sendNote] = useSheetDraft(subject, '', (text) =>
    timesIn(
      notesBy(me, chart.reads.notes.data)?.map(({ body }) => body),
      text,
    ),
  );
  const { run, busy } = useAction({ thing: subject });
  const { patientName = 'Admitted Patient', wardName = 'Ward', bedNumber } = chart.admission ?? {};
  const critical = lab.findings.filter(isCritical);

  const handleCopyAbnormalToNote = () => {
    setNote(paragraphs(note, reviewBlock(order.id, lab.findings)));
    toast.success('Abnormal findings copied to assessment note.');
  };
  const send = () => sendNote(() => inpatientApi.addNote(chart.hospitalId, chart.admissionId, note.trim()));
  const handleSaveNote = () =>
    run('save', send, {
      check: () => note.trim().length < 3 && 'Enter clinical assessment note (min 3 chars)',
      ok: 'Clinical assessment note saved to admission chart',
      fail: 'Failed to save note',
      then: onClose,
      refresh: chart.reload,
    });
  return (
    <Sheet visible onClose={onClose} title="Inpatient Lab Investigation">
      <Stack>
        <CardHead title={patientName} caption={dots(wardName, bedNumber && `Bed ${bedNumber}`)}>
          <PriorityBadge priority={order.priority} />
        </CardHead>
        <Card elevation="none">
          <Facts
            stacked
            facts={[
              [
                'Specimen Tracking',
                specimenWords(lab, '📋 Awaiting Specimen Collection', '✅ Results Ready & Validated'),
              ],
              ['Accession #', lab.specimenNumber],
            ]}
          />
        </Card>
        {critical.length > 0 && (
          <Notice tone="danger" text={`🚨 CRITICAL LAB FINDING DETECTED (${critical.length})`}>
            <Text strong tone="danger">
              {critical.map(({ name, value }) => `${name}: ${value}`).join(' • ')}
            </Text>
            <Text variant="caption">Immediate clinical action or consultant review recommended.</Text>
          </Notice>
        )}
        <Facts stacked facts={[['Ordered Investigations', lab.tests]]} />
        <FindingsCard lab={lab} onCopyAbnormal={handleCopyAbnormalToNote} />
        {!!lab.enteredBy && <Text variant="label">Validated by: {lab.enteredBy}</Text>}
        {!!lab.notes && <Text muted>“{lab.notes}”</Text>}
        <Input
          multiline
          label="Document Bedside Clinical Assessment"
          placeholder="Document clinical interpretation, medication adjustments, or repeat sampling instructions..."
          editable={!busy()}
          value={note}
          onChangeText={setNote}
        />
        <Button
          label={busy() ? 'Saving...' : 'Save to Clinical Notes'}
          disabled={busy() || !note.trim()}
          onPress={handleSaveNote}
        />
        <Button label="Dismiss" variant="outline" disabled={busy()} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}
