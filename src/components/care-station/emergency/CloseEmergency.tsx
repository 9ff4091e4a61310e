import { useState } from 'react';

import { Button } from '@/ui/Button';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useDraft } from '@/ui/sending/useDraft';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { EMERGENCY_OUTCOMES, type IntakeEmergency } from './emergency';
import type { Handling } from './handling';

export function CloseEmergency({ sessionId, api, act, busy }: Handling) {
  const [outcome, setOutcome] = useState<string | null>(null);
  const [note, setNote, sendNote] = useDraft(`closing of emergency ${sessionId}`, '');
  const close = () => {
    if (!outcome) return;
    const resolve = () => sendNote(() => api.resolve(sessionId, outcome, note.trim() || undefined));
    act('resolve', resolve, 'Emergency closed');
  };
  return (
    <Stack>
      <Choices label="Close this emergency" options={EMERGENCY_OUTCOMES} value={outcome} onChange={setOutcome} />
      <Input
        label="Note"
        placeholder="Required for 'could not reach' and 'other'"
        multiline
        value={note}
        onChangeText={setNote}
      />
      <Button label="Close emergency" variant="outline" disabled={!outcome} loading={busy('resolve')} onPress={close} />
    </Stack>
  );
}

export function EmergencyClosed({ emergency, onDismiss }: { emergency: IntakeEmergency; onDismiss?: () => void }) {
  const { outcome, closingNote } = emergency;
  const label = EMERGENCY_OUTCOMES.find(({ value }) => value === outcome)?.label ?? 'resolved';
  return (
    <Stack>
      <Text variant="bodyMedium">{`Closed: ${label}${closingNote ? ` — ${closingNote}` : ''}`}</Text>
      {onDismiss && <Button label="Dismiss" variant="ghost" onPress={onDismiss} />}
    </Stack>
  );
}
