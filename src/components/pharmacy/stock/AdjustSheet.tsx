import { currency } from '@/core/rules/money';
import { round2 } from '@/core/rules/numbers';
import { readNumber, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useSheetFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { amountOf } from './item';
import { ItemFacts, type ItemSheetProps } from './ItemFacts';

export function AdjustSheet({ item, store, refresh, onRestock, onClose }: ItemSheetProps & { onRestock: () => void }) {
  const blank = { batch: item.batchNumber ?? '', by: '', reason: '' };
  const { fields, bind, set, send } = useSheetFields(`adjust ${item.id}`, blank);
  const { run, busy } = useAction();
  const isLocked = busy();
  const by = valueOf(readNumber(fields.by.trim().replace(/^\+/, ''), { signed: true })) ?? 0;
  const reason = fields.reason.trim();

  const adjust = () => store.adjust(item.id, { by, reason, batch: fields.batch.trim() || undefined });
  const submitAdjust = () =>
    run('adjust', () => send(adjust), {
      check: () => (!by ? 'Enter a non-zero adjustment' : !reason && 'A reason is required'),
      ok: 'Inventory adjusted',
      fail: 'Adjustment failed',
      refusals: { 409: 'Insufficient stock for that adjustment' },
      refresh,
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
        <Button label="Apply adjustment" loading={busy()} onPress={submitAdjust} />
        {store.mayRestock && (
          <Button label="📦 Restock This Item" variant="outline" disabled={busy()} onPress={onRestock} />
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
