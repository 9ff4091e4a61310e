import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/Input';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';

import { ReportFields } from '../reports/ReportFields';
import { saysNothing, trimmed, type ReportTexts } from '../reports/reportTexts';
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

export function FinalizeSheet({ item, mayFinalize, onFinalized, onClose }: FinalizeSheetProps) {
  const [texts, setTexts] = useState<ReportTexts>(item.texts);
  const [note, setNote] = useState('');
  const { run, busy } = useAction();
  const isLocked = busy();

  const body = { ...trimmed(texts), signoffNote: note.trim() || undefined };
  const finalize = () =>
    run('finalize', () => radiologyStaffApi.finalize(item.id, body), {
      check: () => saysNothing(texts) && 'Findings or impression are required before sign-off',
      ok: 'Report finalized and released with QR verification',
      fail: 'Could not finalize report',
      buzz: 'success',
      then: onClose,
      refresh: onFinalized,
    });

  return (
    <Sheet visible onClose={onClose} title="Finalize Radiology Report" locked={isLocked}>
      <Stack>
        <Card title={item.patientName} gap="xs" sunken>
          <Caption text={item.studies} />
        </Card>
        <ReportFields
          texts={texts}
          onChange={(name, text) => setTexts((now) => ({ ...now, [name]: text }))}
          labels={LABELS}
        />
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
