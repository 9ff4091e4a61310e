import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { usePoll } from '@/core/data/usePoll';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/Input';
import { Notice } from '@/ui/Notice';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';
import { useRecordFields } from '@/ui/useRecordFields';

import { ReportFields } from '../reports/ReportFields';
import { saysNothing, trimmed } from '../reports/reportTexts';
import { loadResult, releaseStep } from '../reports/useReport';
import type { RadiologySignoffItem } from './signoffQueue';

const LABELS = {
  technique: 'Technique',
  findings: 'Findings *',
  impression: 'Impression *',
  recommendation: 'Recommendation',
  criticality: 'Criticality',
};

interface FinalizeSheetProps {
  item: RadiologySignoffItem;
  mayFinalize: boolean;
  onFinalized: () => Promise<void>;
  onClose: () => void;
}

/** Mounted while open: a text that was given up by closing it must not be released at the next opening. */
export function FinalizeSheet({ item, mayFinalize, onFinalized, onClose }: FinalizeSheetProps) {
  // The queue's row may be older than a correction: a report is released only as it was read since this opened. Who may
  // not read single reports goes by the queue, which is read again and again, too.
  const latest = usePoll(() => loadResult(item.id), { interval: 20_000, pollKey: item.id, enabled: mayFinalize });
  const isRead = !!latest.data || !!latest.accessError;
  const editor = useRecordFields(latest.data?.texts ?? item.texts);
  const [note, setNote] = useState('');
  const { run, busy } = useAction({ thing: `imaging report ${item.id}` });
  const hold = isRead ? '' : latest.loading ? 'Reading the latest text…' : 'Latest text not read';

  const body = { ...trimmed(editor.fields), signoffNote: note.trim() || undefined };
  const finalize = () =>
    run('finalize', () => radiologyStaffApi.finalize(item.id, body), {
      step: releaseStep(item.id, latest.data),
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
        {mayFinalize && !isRead && !latest.loading && (
          <Notice
            tone="danger"
            text="The latest saved text could not be read, so the report can't be released yet."
            button={{ label: 'Try again', onPress: latest.refresh }}
          />
        )}
        <ReportFields editor={editor} labels={LABELS} isLocked={(mayFinalize && !isRead) || busy()} />
        <Input
          label="Sign-off Note (optional)"
          placeholder="Attestation or addendum context"
          value={note}
          onChangeText={setNote}
        />
        {mayFinalize ? (
          <Button
            label={busy() ? 'Finalizing…' : hold || 'Sign Off & Release Report'}
            size="lg"
            loading={busy()}
            disabled={!!hold}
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
