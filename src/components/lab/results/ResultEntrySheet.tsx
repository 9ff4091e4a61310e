import { useState } from 'react';

import { leavesOpen } from '@/core/api/errors';
import { choicesOf } from '@/core/rules/choices';
import { patientNameOf } from '@/core/rules/lab/labOrder';
import { isOutsideRange } from '@/core/rules/lab/referenceRange';
import { changedAt } from '@/core/rules/lists';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Picture } from '@/ui/Picture';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useDraft } from '@/ui/sending/useDraft';
import { keptFor } from '@/ui/sending/useKept';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Strip } from '@/ui/Strip';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import type { OrderSheetProps } from '../orders/sheetProps';
import { labStep, useTubeInHand } from '../orders/steps';
import type { CriticalValue } from './LabCriticalReadBackSheet';
import { lookupReferenceRange } from './referenceRanges';
import {
  blankRowsOf,
  pickReportImages,
  resultSubmitter,
  type LabResultEntryRow,
  type ResultEntry,
} from './resultEntry';

const FLAGS = choicesOf(['normal', 'abnormal', 'critical']);

interface ResultEntrySheetProps extends OrderSheetProps {
  /** The server has them, or may have: critical values are due to be read back from now on, whoever is still looking. */
  onStored: (critical: CriticalValue[], resultId?: string) => void;
}

const NOTHING: Partial<ResultEntry> = {};

export function ResultEntrySheet({ order, onStored, refresh, onClose }: ResultEntrySheetProps) {
  const { tube, fault } = useTubeInHand(order);
  const subject = `results ${order.id} ${tube}`;
  const [{ rows = blankRowsOf(order), attachments = [] }, setEntry, sendEntry] = useDraft(subject, NOTHING);
  const submitResults = keptFor(`${subject} submitter`, resultSubmitter);
  const { run, busy } = useAction({ exclusive: true, thing: subject });
  const isLocked = busy('submit');

  const attach = () =>
    run('pick', pickReportImages, {
      ok: ({ length }) => (length ? `${length} file(s) attached` : null),
      fail: 'Could not pick file',
      then: (picked) => setEntry((now) => ({ ...now, attachments: [...(now.attachments ?? []), ...picked] })),
    });
  // "Normal" is what stands there at first: nobody would act on a potassium of 7.2 that was left so.
  const [asked, setAsked] = useState('');
  const unflagged = rows
    .filter((row) => row.status === 'normal' && isUnusual(row))
    .map(({ testName, value }) => `${testName} ${value}`)
    .join(', ');
  const submit = () => {
    if (unflagged !== asked) {
      setAsked(unflagged);
      if (unflagged)
        return toast.error(`${unflagged}: outside the range, yet flagged normal. Correct it, or submit again.`);
    }
    const critical = rows.flatMap(({ testName, value, unit, referenceRange, status }) =>
      status === 'critical' ? { testName, value, unit, referenceRange } : [],
    );
    const send = async () => {
      try {
        onStored(critical, await sendEntry((once) => submitResults(order, { rows, attachments }, once)));
      } catch (failure) {
        // A corrected value doesn't take back the critical one that may have arrived before it.
        if (leavesOpen(failure) && critical.length) onStored(critical);
        throw failure;
      }
    };
    void run('submit', send, {
      check: () => fault,
      ok: `Results ${attachments.length ? 'and files ' : ''}submitted — awaiting QC review`,
      fail: 'Could not submit results',
      step: labStep('enterResults', order),
      // At once: a doctor may have to be called about them.
      then: onClose,
      refresh,
    });
  };

  return (
    <Sheet visible onClose={onClose} title="Upload Lab Results" locked={isLocked}>
      <Stack>
        <Text variant="label" muted>{`Order: ${patientNameOf(order)}`}</Text>
        {rows.map((row, place) => (
          <ResultCard
            key={place}
            row={row}
            onChange={(change) =>
              setEntry((now) => ({ ...now, rows: changedAt(now.rows ?? blankRowsOf(order), place, change) }))
            }
          />
        ))}
        <Button label="📤 Upload Report" variant="outline" loading={busy('pick')} disabled={busy()} onPress={attach} />
        {attachments.length > 0 && (
          <Strip>
            {attachments.map(({ uri, name }, place) => (
              <Stack key={place} gap="xs">
                <Picture uri={uri} label={name} shape="square" height={80} />
                <Text variant="caption" muted numberOfLines={1} style={{ width: 80 }} aria-hidden>
                  {name}
                </Text>
              </Stack>
            ))}
          </Strip>
        )}
        <Button label="Submit Results" size="lg" loading={busy('submit')} disabled={busy()} onPress={submit} />
      </Stack>
    </Sheet>
  );
}

/** Where no range stands beside it, a test is to find nothing; but for a blood group, which may well be "O positive". */
const isUnusual = ({ testName, value, unit, referenceRange }: LabResultEntryRow) =>
  isOutsideRange(value, referenceRange || (BLOOD_GROUP.test(testName) ? '' : 'Negative'), unit || undefined);

const BLOOD_GROUP = /\b(group|rhesus|rh\b)/i;

interface ResultCardProps {
  row: LabResultEntryRow;
  onChange: (change: Partial<LabResultEntryRow>) => void;
}

function ResultCard({ row, onChange }: ResultCardProps) {
  const bind = (name: keyof LabResultEntryRow) => ({
    value: row[name],
    onChangeText: (text: string) => onChange({ [name]: text }),
  });
  const isStandard = !!row.referenceRange && row.referenceRange === lookupReferenceRange(row.testName);
  return (
    <Card title={row.testName} gap="md" elevation="none" tone={row.status === 'critical' ? 'danger' : undefined}>
      <Row equal>
        <Input label="Result Value" placeholder="e.g. 120" {...bind('value')} />
        <Input label="Unit" placeholder="mg/dL" autoCapitalize="none" {...bind('unit')} />
      </Row>
      <Input
        label="Reference Range"
        placeholder="e.g. 70-110"
        helperText={isStandard ? 'Auto-filled from standard range — edit to override' : undefined}
        {...bind('referenceRange')}
      />
      <Choices
        label={`Flag of ${row.testName}`}
        hideLabel
        options={FLAGS}
        value={row.status}
        onChange={(status) => onChange({ status })}
      />
      <Input label="Notes (optional)" placeholder="Additional notes" multiline {...bind('notes')} />
    </Card>
  );
}
