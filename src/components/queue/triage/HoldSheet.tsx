import { Button } from '@/ui/Button';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useDraft } from '@/ui/sending/useDraft';
import { useKept } from '@/ui/sending/useKept';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { QueueRow } from '../queueRow';
import type { QueueActions } from './useQueueActions';
import { WhoWaits } from './WhoWaits';

/** Mounted under the patient's `key`: what was noted about one says nothing of the next. */
export function HoldSheet({ row, actions }: { row: QueueRow; actions: QueueActions }) {
  // Who holds one patient after another often does so for the same reason.
  const [reason, setReason] = useKept('hold reason', 'unreached');
  const [notes, setNotes, send] = useDraft(`hold ${row.id}`, '');
  const close = () => actions.askHold(undefined);
  const isHolding = actions.isHolding(row);
  return (
    <Sheet visible onClose={close} title="Place Patient on 15m Hold">
      <Stack>
        <WhoWaits row={row} />
        <Text>
          {
            "Hold this patient's place in line for 15 minutes while connectivity or contact is restored. Their queue priority will be preserved."
          }
        </Text>
        <Choices label="Reason" hideLabel options={REASONS} value={reason} onChange={setReason} />
        <Input
          label="Notes (optional)"
          placeholder="e.g. Ringing with no answer; network drop"
          multiline
          maxLength={300}
          value={notes}
          onChangeText={setNotes}
        />
        <Button
          label={isHolding ? 'Placing on Hold…' : 'Confirm Hold (15m)'}
          size="lg"
          loading={isHolding}
          onPress={() => actions.hold(row, reason, notes, send)}
        />
        <Button label="Cancel" variant="ghost" disabled={isHolding} onPress={close} />
      </Stack>
    </Sheet>
  );
}

const REASONS = [
  { value: 'unreached', label: 'Unreached / No Answer' },
  { value: 'disconnected', label: 'Connection Dropped' },
  { value: 'other', label: 'Other Reason' },
];
