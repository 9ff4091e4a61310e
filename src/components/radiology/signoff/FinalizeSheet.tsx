import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { stepInList } from '@/ui/sending/step';
import { useAction } from '@/ui/sending/useAction';
import { useRecordFields } from '@/ui/sending/useRecordFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { ReportFields } from '../reports/ReportFields';
import { saysNothing, trimmed } from '../reports/reportTexts';
import { loadSignoffQueue, type RadiologySignoffItem } from './signoffQueue';

const LABELS = {
  technique: 'Technique',
  findings: 'Findings *',
  impression: 'Impression *',
  recommendation: 'Recommendation',
  criticality: 'Criticality',
};

/** A report is released with the text that the radiologist has seen. */
const AS_SHOWN = ({ texts }: RadiologySignoffItem) => ({ by: texts });

const loadWaiting = async () => (await loadSignoffQueue()).items;

interface FinalizeSheetProps {
  item: RadiologySignoffItem;
  mayFinalize: boolean;
  onFinalized: () => Promise<void>;
  onClose: () => void;
}

/** Mounted while open: a text that was given up by closing it must not be released at the next opening. */
export function FinalizeSheet({ item, mayFinalize, onFinalized, onClose }: FinalizeSheetProps) {
  const editor = useRecordFields(item.texts);
  const [note, setNote] = useState('');
  const { run, busy } = useAction({ thing: `imaging report ${item.id}` });

  const body = { ...trimmed(editor.fields), signoffNote: note.trim() || undefined };
  const finalize = () =>
    run('finalize', () => radiologyStaffApi.finalize(item.id, body), {
      step: stepInList(item, AS_SHOWN, loadWaiting, 'This report has been signed off already.'),
      check: () => saysNothing(body) && 'Findings or impression are required before sign-off',
      ok: 'Report finalized and released with QR verification',
      about: item.patientName,
      fail: 'Could not finalize report',
      buzz: 'success',
      then: onClose,
      refresh: onFinalized,
    });

  return (
    <Sheet visible onClose={onClose} title="Finalize Radiology Report" locked={busy()}>
      <Stack>
        <Card title={item.patientName} gap="xs" sunken>
          <Caption text={item.studies} />
        </Card>
        <ReportFields editor={editor} labels={LABELS} isLocked={busy()} />
        <Input
          label="Sign-off Note (optional)"
          placeholder="Attestation or addendum context"
          value={note}
          onChangeText={setNote}
        />
        {mayFinalize ? (
          <Button
            label={busy() ? 'Finalizing…' : 'Sign Off & Release Report'}
            size="lg"
            loading={busy()}
            onPress={finalize}
          />
        ) : (
          <Text variant="label" tone="warning" center>
            Waiting for designated radiologist sign-off.
          </Text>
        )}
      </Stack>
    </Sheet>
  );
}
