import { router } from 'expo-router';
import { useState } from 'react';

import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { readAmount, valueOf } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useFields, useSheetFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { isPending, takesPayment, takesResults, type DiagnosticOrder } from './diagnosticOrder';
import { OrderNote } from './OrderNote';
import { PaymentSection, useCounterPayment } from './PaymentSection';
import { TransferPanel, type TransferChoice } from './TransferPanel';
import { useOrderWrites, type OrderWrites } from './useOrderWrites';

interface DiagnosticOrderSheetProps {
  order: DiagnosticOrder;
  transfer: TransferChoice;
  refresh: () => Promise<void>;
  onClose: () => void;
}

/** Whatever can be done to a rapid-test order as it stands. */
export function DiagnosticOrderSheet({ order, transfer, refresh, onClose }: DiagnosticOrderSheetProps) {
  const writes = useOrderWrites(order, refresh, onClose);
  const isBusy = writes.busy();
  const isLocked = isBusy;
  const [isTransferring, setTransferring] = useState(false);
  const price = useFields({ catalogItemId: '', amount: '' });
  const payment = useCounterPayment(order);
  const blanks = Object.fromEntries(order.tests.map(({ key }) => [key, '']));
  const results = useSheetFields(`rapid results ${order.id}`, blanks);
  const notes = useSheetFields(`rapid result notes ${order.id}`, blanks);

  const cancel = () =>
    writes.write('cancel', () => diagnosticsApi.cancel(order.id), 'Order cancelled — patient back in queue');

  return (
    <Sheet visible onClose={onClose} title={order.patientName ?? 'Order'} locked={isLocked}>
      <Stack>
        <Row>
          <Caption grow text={dots(`Order #${order.id.slice(-6).toUpperCase()}`, order.testNames)} />
          {order.isUrgent && <StatusBadge label="STAT" tone="danger" />}
        </Row>
        <OrderNote note={order.note} />
        <Button
          label="↗ Transfer to Partner Lab / Pharmacy"
          variant="outline"
          size="sm"
          disabled={isBusy}
          onPress={() => setTransferring(!isTransferring)}
        />
        {isTransferring && <TransferPanel orderId={order.id} choice={transfer} writes={writes} />}
        {order.status === 'requested' && <AcceptSection order={order} price={price} writes={writes} />}
        {takesPayment(order) && <PaymentSection order={order} payment={payment} writes={writes} />}
        {order.hasDebtor && (
          <Button
            label="Open Credit Book (AR)"
            variant="outline"
            size="sm"
            disabled={isBusy}
            onPress={() => router.push('/facility/credit-book')}
          />
        )}
        {takesResults(order) && <ResultsSection order={order} results={results} notes={notes} writes={writes} />}
        {/* Where other sheets have a "Cancel" that only closes them, this one takes effect at once. */}
        {isPending(order) && <Button label="Cancel order" variant="dangerGhost" disabled={isBusy} onPress={cancel} />}
      </Stack>
    </Sheet>
  );
}

type Fields<Name extends string> = ReturnType<typeof useFields<Name>>;
type Findings = ReturnType<typeof useSheetFields<string>>;
type SectionProps = { order: DiagnosticOrder; writes: OrderWrites };

function AcceptSection({ order, price, writes }: SectionProps & { price: Fields<'catalogItemId' | 'amount'> }) {
  const { write, busy } = writes;
  const catalogItemId = price.fields.catalogItemId.trim();
  const amount = valueOf(readAmount(price.fields.amount));
  const acceptAndBill = () =>
    write(
      'accept',
      () => diagnosticsApi.accept(order.id, catalogItemId ? { catalogItemId } : { amount: amount ?? 0 }),
      'Accepted & billed — patient notified',
      !catalogItemId && amount === undefined && 'Enter a price (₦) or a catalog item ID',
    );
  return (
    <Section title="Accept & bill">
      <Caption text="Use a facility catalog/service item ID for its listed price, or enter the price directly." />
      <Input
        label="Catalog item ID (optional)"
        autoCapitalize="none"
        editable={!busy()}
        {...price.bind('catalogItemId')}
      />
      <Input
        label="Your facility price (₦)"
        placeholder="e.g. 1500"
        keyboardType="numeric"
        editable={!busy()}
        {...price.bind('amount')}
      />
      <Button label={busy('accept') ? 'Billing…' : 'Accept & bill patient'} disabled={busy()} onPress={acceptAndBill} />
    </Section>
  );
}

function ResultsSection({ order, results, notes, writes }: SectionProps & Record<'results' | 'notes', Findings>) {
  const { write, busy } = writes;
  const entries = order.tests
    .map(({ key }) => ({
      testKey: key,
      result: results.fields[key]?.trim() ?? '',
      notes: notes.fields[key]?.trim() || undefined,
    }))
    .filter(({ result }) => result);
  const submitResults = () =>
    write(
      'results',
      () => results.send(() => notes.send(() => diagnosticsApi.submitResults(order.id, entries))),
      'Results uploaded — doctor & patient notified',
      !entries.length && 'Enter at least one result',
    );
  return (
    <Section title="Enter results">
      {order.tests.map(({ key, name }) => (
        <Stack key={key} gap="sm" bottom="sm">
          <Input
            label={`${name} — result`}
            placeholder="e.g. Positive / Negative / value"
            editable={!busy()}
            {...results.bind(key)}
          />
          <Input label="Note (optional)" editable={!busy()} {...notes.bind(key)} />
        </Stack>
      ))}
      <Button
        label={busy('results') ? 'Uploading…' : 'Upload results (returns patient to doctor)'}
        disabled={busy()}
        onPress={submitResults}
      />
    </Section>
  );
}
