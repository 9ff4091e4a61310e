import { changedAt } from '@/core/rules/lists';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

import { type Bill, isUnreadable, type ParsedBillItem } from './bill';

/** What the server read of a bill, to be put right before it becomes stock. */
export function BillReview({ bill, onChange }: { bill: Bill; onChange: (bill: Bill) => void }) {
  const change = (place: number, to: Partial<ParsedBillItem>) =>
    onChange({ ...bill, items: changedAt(bill.items, place, to) });
  return (
    <>
      <Text variant="heading">{`Extracted Items (${bill.items.length})`}</Text>
      <Row equal>
        <Input label="Supplier" value={bill.supplier} onChangeText={(supplier) => onChange({ ...bill, supplier })} />
        <Input
          label="Invoice Ref"
          value={bill.invoiceRef}
          onChangeText={(invoiceRef) => onChange({ ...bill, invoiceRef })}
        />
      </Row>
      {bill.items.map((item, place) => (
        <Card key={place} gap="sm" elevation="none">
          <Input label={`Item ${place + 1}`} value={item.name} onChangeText={(name) => change(place, { name })} />
          <Row equal={80}>
            {NUMBERS.map(([field, label]) => (
              <Input
                key={field}
                label={label}
                keyboardType="numeric"
                value={item[field]}
                error={isUnreadable(item[field]) ? 'Not a number' : undefined}
                onChangeText={(typed) => change(place, { [field]: typed })}
              />
            ))}
          </Row>
        </Card>
      ))}
    </>
  );
}

const NUMBERS = [
  ['quantity', 'Qty'],
  ['packSize', 'Pack Size'],
  ['wholesaleCost', 'Cost (₦)'],
] as const;
