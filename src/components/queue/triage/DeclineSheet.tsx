import { useState } from 'react';

import { consultationDispositionApi } from '@/core/api/endpoints/queueControl';
import { fieldsOf } from '@/core/base/readers';
import { DECLINE_OUTCOME_LABELS, DECLINE_OUTCOMES, type DeclineOutcome } from '@/core/rules/queue/queueLabels';
import { Button } from '@/ui/Button';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { type QueueRow, shownNameOf } from '../queueRow';
import { endInLine } from './lineStep';
import type { QueueViewer } from './queueViewer';
import { WhoWaits } from './WhoWaits';

interface DeclineSheetProps {
  row: QueueRow;
  viewer: QueueViewer;
  /** Chosen from the start. */
  outcome?: DeclineOutcome;
  refresh: () => Promise<void>;
  onDeclined: (id: string) => void;
  onClose: () => void;
}

/** Closes a request without seeing the patient. */
export function DeclineSheet({ row, viewer, outcome: preset, refresh, onDeclined, onClose }: DeclineSheetProps) {
  const [outcome, setOutcome] = useState(preset ?? null);
  const [typed, setTyped, sendTyped] = useSheetDraft(`decline ${row.id}`, '');
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();
  const isLocked = busy();

  const decline = () => {
    const reason = typed.trim();
    const fault = faultOf(outcome, reason);
    setError(fault);
    if (fault || !outcome) return;
    const send = async () => {
      const answer = await sendTyped(() =>
        consultationDispositionApi.decline(row.id, { outcome, reason: reason || undefined }),
      );
      onDeclined(row.id);
      return fieldsOf(answer).status === 'no_show' ? 'Marked as no-show' : 'Request closed';
    };
    void run('decline', send, {
      step: endInLine(row, viewer),
      ok: (done) => `${done} — the patient has been notified`,
      fail: 'Could not close this request',
      about: shownNameOf(row),
      buzz: 'both',
      say: (words) => {
        setError(words);
        toast.error(words);
      },
      refresh,
      then: onClose,
    });
  };

  const isNoShow = outcome === 'no_show';
  return (
    <Sheet
      visible
      onClose={onClose}
      locked={isLocked}
      title={isNoShow && row.doctorId ? 'Patient did not show' : "Can't see this patient"}
    >
      <Stack>
        <WhoWaits row={row} />
        <Text>
          {
            "The patient will be told the request was closed and any payment is refunded. Why can't this patient be seen?"
          }
        </Text>
        <Choices
          label="Outcome"
          hideLabel
          options={OUTCOMES}
          value={outcome}
          onChange={(chosen: DeclineOutcome) => {
            setOutcome(chosen);
            setError(undefined);
          }}
        />
        <Input
          label={outcome === 'other' ? 'Reason (required)' : 'Reason (optional)'}
          placeholder="e.g. called twice, no answer"
          multiline
          maxLength={300}
          value={typed}
          error={error}
          onChangeText={(text) => {
            setTyped(text);
            setError(undefined);
          }}
        />
        <Button
          label={busy() ? 'Closing…' : isNoShow ? 'Confirm no-show' : 'Confirm'}
          size="lg"
          loading={busy()}
          disabled={!outcome}
          onPress={decline}
        />
        <Button label="Keep in queue" variant="ghost" disabled={isLocked} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

const OUTCOMES = DECLINE_OUTCOMES.map((value) => ({ value, label: DECLINE_OUTCOME_LABELS[value] }));

function faultOf(outcome: DeclineOutcome | null, reason: string): string | undefined {
  if (reason.length >= 3) return undefined;
  if (outcome === 'other') return 'Please add a short reason (at least 3 characters)';
  return reason ? 'Reason must be at least 3 characters, or leave it blank' : undefined;
}
