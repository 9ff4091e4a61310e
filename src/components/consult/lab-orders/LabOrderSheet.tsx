import { catalogApi } from '@/core/api/endpoints/catalog';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { fieldsOf, text } from '@/core/base/readers';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Autocomplete } from '@/ui/fields/Autocomplete';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { Layers } from '@/ui/screens/Layers';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { catalogueSearch } from '../catalogueSearch';
import { namesOf, type OrderRow, readLabOrder } from '../orders/orders';

interface LabOrderSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  onOrdered: (order: OrderRow) => void;
  /** The visit's orders as they are listed; nothing until they were read. */
  listed?: OrderRow[];
  /** Reads the orders again. */
  refresh?: () => unknown;
}

export function LabOrderSheet(props: LabOrderSheetProps) {
  return props.visible && <LabOrder key={props.consultationId} {...props} />;
}

const BLANK = { rows: [{ key: 0, name: '' }], notes: '' };

const testsOf = ({ rows }: typeof BLANK) => rows.map(({ name }) => name.trim()).filter(Boolean);

function LabOrder({ onClose, consultationId, onOrdered, listed, refresh }: LabOrderSheetProps) {
  const [written, write, sendWritten] = useSheetDraft(
    `lab order ${consultationId}`,
    BLANK,
    (sent) => listed?.filter((order) => namesOf(order) === testsOf(sent).join(', ')).length,
  );
  const { rows, notes } = written;
  const setRows = (change: (now: typeof rows) => typeof rows) => write((now) => ({ ...now, rows: change(now.rows) }));
  const { run, busy } = useAction();
  const isLocked = busy();

  const add = () => setRows((now) => [...now, { key: Math.max(...now.map(({ key }) => key)) + 1, name: '' }]);
  const rename = (key: number, name: string) =>
    setRows((now) => now.map((row) => (row.key === key ? { key, name } : row)));

  const submit = () => {
    const names = testsOf(written);
    const order = {
      tests: names.map((name) => ({ testName: name, name })),
      priority: 'normal',
      notes: notes.trim() || undefined,
    };
    void run('order', () => sendWritten(() => consultationsApi.labOrder(consultationId, order)), {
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
                onPress={() => setRows((now) => now.filter((other) => other !== row))}
              />
            )}
          </Row>
        ))}
        <Button label="+ Add test" variant="outline" size="sm" onPress={add} />
        <Input
          label="Clinical notes (optional)"
          multiline
          value={notes}
          onChangeText={(typed) => write((now) => ({ ...now, notes: typed }))}
        />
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
