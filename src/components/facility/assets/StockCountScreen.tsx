import { useState } from 'react';

import { procurementApi } from '@/core/api/endpoints/procurement';
import { dots } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Field } from '@/ui/fields/Field';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { loadLots, readDelta, type InventoryLot } from './lots';
import { RegisterScreen } from './RegisterScreen';

export function StockCountScreen() {
  // A closed sheet keeps what was typed for its own lot, never for the next one.
  const [selectedId, setSelectedId] = useState<string>();
  const [isOpen, setOpen] = useState(false);
  const select = (id: string) => {
    setSelectedId(id);
    setOpen(true);
  };
  return (
    <RegisterScreen
      title="Stock Count"
      load={loadLots}
      placeholder="Search lots…"
      tabs={{ 'Zero stock': ({ quantity }) => quantity <= 0 }}
      searched={({ name, batchNumber }) => [name, batchNumber]}
      empty={{ title: 'No lots', description: 'No inventory lots found for this facility.' }}
      renderItem={({ item: { id, name, balance, batchNumber, expiry, isArchived } }) => (
        <Card onPress={() => select(id)}>
          <CardHead title={name} caption={dots(balance, batchNumber, expiry && `exp ${expiry}`)}>
            {isArchived && <StatusBadge label="Archived" tone="danger" />}
          </CardHead>
        </Card>
      )}
    >
      {({ data, refresh }) => {
        const lot = data?.find(({ id }) => id === selectedId);
        return (
          lot && (
            <AdjustmentSheet key={lot.id} visible={isOpen} lot={lot} refresh={refresh} onClose={() => setOpen(false)} />
          )
        );
      }}
    </RegisterScreen>
  );
}

interface AdjustmentSheetProps {
  visible: boolean;
  lot: InventoryLot;
  refresh: () => unknown;
  onClose: () => void;
}

const AdjustmentSheet = ({ lot, ...sheet }: AdjustmentSheetProps) => (
  <FormSheet
    {...sheet}
    draft={`lot ${lot.id}`}
    // Ten more boxes in the afternoon are not those of the morning.
    readings={`lot ${lot.id}`}
    about={lot.name}
    title="Adjust Stock"
    above={
      <>
        <Text variant="heading">{lot.name}</Text>
        <Field label="Current balance" value={dots(lot.balance, lot.batchNumber && `Batch ${lot.batchNumber}`)} />
      </>
    }
    fields={[
      {
        name: 'delta',
        label: 'Delta (positive = add, negative = remove)',
        placeholder: 'e.g. -5 or +10',
        keyboardType: 'numeric',
      },
      { name: 'reason', label: 'Reason (required)', placeholder: 'e.g. stock count correction' },
    ]}
    check={({ delta, reason }) =>
      readDelta(delta) ? !reason.trim() && 'Reason is required' : 'Enter a non-zero integer delta'
    }
    submit="Apply Adjustment"
    send={async (typed) => {
      const delta = readDelta(typed.delta);
      await procurementApi.adjustLot(lot.id, { delta, reason: typed.reason.trim() });
      return delta;
    }}
    ok={(delta) => `Stock adjusted by ${delta > 0 ? '+' : ''}${delta}`}
    refusals={{ 409: 'Insufficient stock for that adjustment' }}
    fail="Adjustment failed"
  />
);
