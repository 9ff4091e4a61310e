import { rxChannelingApi } from '@/core/api/endpoints/prescriptionChannelling';
import { fieldsOf, present } from '@/core/base/readers';
import { naira } from '@/core/rules/money';
import { finiteNumber } from '@/core/rules/numbers';
import type { ConfirmedLinePrice, Prescription, PrescriptionLine } from '@/core/rules/clinical/prescription';
import { readAmount, readNumber, valueOf } from '@/core/rules/typed';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';

import type { DispenseSelectionLine } from '../dispensing/selection';
import { useLineEdits } from '../dispensing/useSelection';
import type { Desk } from '../prescription/desk';

interface PriceSheetProps {
  prescription: Prescription;
  lines: DispenseSelectionLine[];
  desk: Desk;
  onClose: () => void;
}

interface LinePriceDraft {
  name: string;
  unitPriceNgn: string;
  inStock: boolean;
  /** As typed, where the prescriber gave none. */
  quantity?: string;
}

/** The shelf prices, without which the patient can't pay. Mounted for each opening. */
export function PriceSheet({ prescription: rx, lines, desk, onClose }: PriceSheetProps) {
  const { edits, edit } = useLineEdits<Partial<LinePriceDraft>>(rx.medications);
  const drafts = draftsOf(lines, rx.confirmedPrices).map((draft, place) => ({ ...draft, ...edits[place] }));
  const isGiven = (place: number) => lines[place]?.original === 0;
  // The server matches them by their order: what the patient has, and has paid for, keeps its place and costs nothing.
  const needsCount = (place: number) => lines[place]?.original === Infinity;
  const items = drafts.map(({ name, unitPriceNgn, inStock, quantity = '' }, place) => ({
    medicationName: name,
    unitPrice: isGiven(place) ? 0 : (valueOf(readAmount(unitPriceNgn)) ?? 0),
    quantity: needsCount(place) ? Math.trunc(valueOf(readNumber(quantity)) ?? 0) : Math.max(1, lines[place]?.qty ?? 1),
    inStock: inStock && !isGiven(place),
  }));
  return (
    <FormSheet
      visible
      onClose={onClose}
      title="Confirm Stock & Shelf Price"
      intro="Enter current unit shelf prices (₦) so the patient sees an exact total with 7.5% VAT + platform charge before paying."
      above={drafts.map(({ name, unitPriceNgn, inStock, quantity }, place) =>
        isGiven(place) ? (
          <Card key={place} title={name} elevation="none">
            <Caption text="Handed over already: not charged again." />
          </Card>
        ) : (
          <Card key={place} gap="xs" elevation="none" tone={inStock ? undefined : 'danger'}>
            <SwitchRow
              title={name}
              note={inStock ? 'In stock' : 'Out of stock'}
              isOn={inStock}
              onChange={(isOn) => edit(place, { inStock: isOn })}
            />
            {inStock && (
              <Input
                label="Unit price (₦)"
                placeholder="e.g. 1200"
                keyboardType="numeric"
                value={unitPriceNgn}
                onChangeText={(typed) => edit(place, { unitPriceNgn: typed })}
              />
            )}
            {inStock && needsCount(place) && (
              <Input
                label="Quantity to hand over"
                placeholder="None was prescribed: count it by the course"
                keyboardType="number-pad"
                value={quantity ?? ''}
                onChangeText={(typed) => edit(place, { quantity: typed })}
              />
            )}
          </Card>
        ),
      )}
      fields={[]}
      submit="Save & Unlock Patient Payment"
      check={() =>
        (items.some(({ inStock, quantity }) => inStock && !quantity) &&
          'Enter how much is to be handed over: the prescriber gave no quantity') ||
        (items.some(({ inStock, unitPrice }) => inStock && !unitPrice) &&
          'Enter a positive unit price (₦) for every in-stock item')
      }
      send={() => rxChannelingApi.confirmLineItemPricing(rx.id, items)}
      ok={newsOf}
      fail="Could not confirm prices"
      refresh={desk.reload}
    />
  );
}

/** Two strengths may go by one name: then the place decides, or else the order. */
export function draftsOf(lines: PrescriptionLine[], confirmed: ConfirmedLinePrice[]): LinePriceDraft[] {
  const plain = (name = '') => name.trim().toLowerCase();
  return lines.map((line, place) => {
    const isNamesake = (name?: string) => plain(name) === plain(line.name);
    const named = confirmed.filter(({ medicationName }) => isNamesake(medicationName));
    const before = lines.slice(0, place).filter(({ name }) => isNamesake(name)).length;
    const last =
      named.find(({ index }) => index === place) ??
      named[before] ??
      confirmed.find(({ index, medicationName }) => index === place && !medicationName);
    const price = last?.unitPrice ?? line.pricedAt;
    return {
      name: line.name || 'Medication',
      unitPriceNgn: price ? String(price) : '',
      inStock: last?.inStock ?? true,
    };
  });
}

function newsOf(answer: unknown): string {
  const { data, totalAmount, totalAmountNgn, total } = fieldsOf(answer);
  const amount = finiteNumber(present(fieldsOf(data).totalAmount, totalAmount, totalAmountNgn, total));
  return amount === null
    ? 'Stock & prices confirmed for patient checkout'
    : `Stock & prices confirmed · Patient checkout unlocked (${naira(amount)})`;
}
