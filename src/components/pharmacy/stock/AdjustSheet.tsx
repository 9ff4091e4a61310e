import { currency } from '@/core/rules/money';
import { round2 } from '@/core/rules/numbers';
import { readNumber, valueOf } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { UnsentReadings } from '@/ui/sending/UnsentReadings';
import { useAction } from '@/ui/sending/useAction';
import { useSheetFields } from '@/ui/sending/useFields';
import { useUnsent } from '@/ui/sending/useUnsent';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { amountOf } from './item';
import { ItemFacts, type ItemSheetProps } from './ItemFacts';
import type { Adjustment } from './store';

export function AdjustSheet({ item, store, refresh, onRestock, onClose }: ItemSheetProps & { onRestock: () => void }) {
  const blank = { batch: item.batchNumber ?? '', by: '', reason: '' };
  const subject = `adjust ${item.id}`;
  const { fields, bind, set, reset } = useSheetFields(subject, blank);
  const action = useAction();
  const isLocked = action.busy();
  const by = valueOf(readNumber(fields.by.trim().replace(/^\+/, ''), { signed: true })) ?? 0;
  const reason = fields.reason.trim();
  const words = {
    ok: 'Inventory adjusted',
    fail: 'Adjustment failed',
    refusals: { 409: 'Insufficient stock for that adjustment' },
    refresh,
  };
  // One more that is damaged in the afternoon is not the one of the morning.
  const { send, unsent } = useUnsent(subject, {
    write: (adjustment: Adjustment) => store.adjust(item.id, adjustment),
    describe: ({ by, reason, batch }) => dots(by > 0 ? `+${by}` : by, reason, batch),
    action,
    words,
  });
  const submitAdjust = () =>
    action.run('adjust', () => send({ by, reason, batch: fields.batch.trim() || undefined }, reset), {
      ...words,
      check: () => (!by ? 'Enter a non-zero adjustment' : !reason && 'A reason is required'),
      then: onClose,
    });
  return (
    <Sheet visible title="Adjust stock" locked={isLocked} onClose={onClose}>
      <Stack>
        <ItemFacts
          item={item}
          facts={[
            ['Current', amountOf(item)],
            ['Reorder at', item.reorderLevel],
            ['Price', item.price !== undefined && currency(item.price)],
            ['Current Batch', item.batchNumber],
          ]}
        />
        <UnsentReadings readings={unsent} />
        <Input label="Batch / Lot number" placeholder="Enter or select batch number" {...bind('batch')} />
        <Row equal={64}>
          {STEPS.map(([label, step]) => (
            <Button
              key={label}
              label={label}
              variant="outline"
              repeats
              onPress={() => set('by', String(round2(by + step)))}
            />
          ))}
        </Row>
        {/* Of Android's keyboards for numbers, only this one has a minus. */}
        <Input label="Adjustment (+ or −)" keyboardType="numeric" {...bind('by')} />
        <Input label="Reason (required)" {...bind('reason')} />
        <Button label="Apply adjustment" loading={action.busy('adjust')} onPress={submitAdjust} />
        {store.mayRestock && (
          <Button label="📦 Restock This Item" variant="outline" disabled={isLocked} onPress={onRestock} />
        )}
      </Stack>
    </Sheet>
  );
}

const STEPS = [
  ['−1', -1],
  ['+1', 1],
  ['+10', 10],
] as const;
