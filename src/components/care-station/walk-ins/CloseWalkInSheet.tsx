import { useState } from 'react';

import { intakeApi } from '@/core/api/endpoints/intake';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import type { WalkInSession } from './walkIn';

interface CloseWalkInSheetProps {
  walkIn: WalkInSession;
  refresh: () => Promise<void>;
  onClosed: () => void;
  onDismiss: () => void;
}

export function CloseWalkInSheet({ walkIn, refresh, onClosed, onDismiss }: CloseWalkInSheetProps) {
  const [reason, setReason, sendReason] = useSheetDraft(`closing of walk-in ${walkIn.id}`, '');
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();
  const isLocked = busy();

  const retype = (text: string) => {
    setReason(text);
    setError(undefined);
  };
  const close = () =>
    void run('close', () => sendReason(() => intakeApi.closeWalkIn(walkIn.id, reason.trim())), {
      ok: 'Walk-in closed',
      fail: 'Could not close this walk-in',
      about: walkIn.name,
      buzz: 'both',
      say: (words) => {
        setError(words);
        toast.error(words);
      },
      refresh,
      then: () => {
        onClosed();
        onDismiss();
      },
    });

  return (
    <Sheet visible onClose={onDismiss} title="Close walk-in — patient left" locked={isLocked}>
      <Stack>
        <Text muted>
          {`${walkIn.name ?? 'This patient'} will be removed from the walk-in board. Nothing is sent to a doctor.`}
        </Text>
        <Input
          label="Reason (required)"
          placeholder="e.g. patient left before vitals"
          multiline
          maxLength={300}
          value={reason}
          onChangeText={retype}
          error={error}
        />
        <Button
          label={busy() ? 'Closing…' : 'Close walk-in'}
          size="lg"
          disabled={busy() || reason.trim().length < 3}
          onPress={close}
        />
        <Button label="Keep on the board" variant="ghost" disabled={isLocked} onPress={onDismiss} />
      </Stack>
    </Sheet>
  );
}
