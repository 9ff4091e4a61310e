import { useState } from 'react';

import { catalogApi } from '@/core/api/endpoints/catalog';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { fieldsOf, text } from '@/core/base/readers';
import { dots } from '@/core/rules/words';
import { Autocomplete } from '@/ui/Autocomplete';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/Input';
import { Layers } from '@/ui/Layers';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';

import { catalogueSearch } from '../catalogueSearch';
import { type OrderRow, readLabOrder } from '../orders/orders';

interface LabOrderSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  onOrdered: (order: OrderRow) => void;
  /** Reads the orders again. */
  refresh?: () => unknown;
}

export function LabOrderSheet(props: LabOrderSheetProps) {
  return props.visible && <LabOrder key={props.consultationId} {...props} />;
}

function LabOrder({ onClose, consultationId, onOrdered, refresh }: LabOrderSheetProps) {
  const [rows, setRows] = useState([{ key: 0, name: '' }]);
  const [notes, setNotes] = useState('');
  const { run, busy } = useAction();
  const isLocked = busy();

  const add = () => setRows((now) => [...now, { key: Math.max(...now.map(({ key }) => key)) + 1, name: '' }]);
  const rename = (key: number, name: string) =>
    setRows((now) => now.map((row) => (row.key === key ? { key, name } : row)));

  const submit = () => {
    const names = rows.map(({ name }) => name.trim()).filter(Boolean);
    const order = {
      tests: names.map((name) => ({ testName: name, name })),
      priority: 'normal',
      notes: notes.trim() || undefined,
    };
    void run('order', () => consultationsApi.labOrder(consultationId, order), {
      check: () => !names.length && 'Add at least one test',
      ok: 'Lab order created',
      fail: 'Could not create lab order',
      refresh,
      then: (answer) => {
        onOrdered(readLabOrder({ ...order, ...fieldsOf(answer) }));
        onClose();
      },
    });
  };

  return (
    <Sheet visible onClose={onClose} title="Order lab tests" locked={isLocked}>
      <Layers>
        {rows.map((row, place) => (
          <Row key={row.key}>
            <Stack grow>
              <Autocomplete
                label={`Test ${place + 1}`}
                placeholder="Start typing a test…"
                value={row.name}
                onChangeText={(name) => rename(row.key, name)}
                fetchSuggestions={searchTests}
                getLabel={(test) => test.name}
                getSublabel={(test) => test.details}
              />
            </Stack>
            {rows.length > 1 && (
              <Button
                label="×"
                accessibilityLabel={`Remove test ${place + 1}`}
                variant="ghost"
                size="sm"
                fullWidth={false}
                onPress={() => setRows(rows.filter((other) => other !== row))}
              />
            )}
          </Row>
        ))}
        <Button label="+ Add test" variant="outline" size="sm" onPress={add} />
        <Input label="Clinical notes (optional)" multiline value={notes} onChangeText={setNotes} />
        <Button label="Create lab order" size="lg" loading={busy()} onPress={submit} />
      </Layers>
    </Sheet>
  );
}

const searchTests = catalogueSearch(
  catalogApi.labTests,
  (entry) => {
    const test = fieldsOf(entry);
    const name = text(test.name);
    return name ? [{ name, details: dots(text(test.category), text(test.specimen)) }] : [];
  },
  'Test suggestions are unavailable. You can still enter the test manually.',
);
