import { currency } from '@/core/rules/money';
import { Button } from '@/ui/Button';
import { CardHead } from '@/ui/CardHead';
import { EmptyState } from '@/ui/EmptyState';
import { Facts } from '@/ui/Facts';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { amountOf, expiryOf, type InventoryItem } from '../stock/item';
import { PackVerdict, VERDICTS } from './PackVerdict';
import { PersonResult } from './PersonResult';
import { AuthenticResult, MatchResult } from './PrescriptionResults';
import { PHARMACY_ROLES, PURPOSES } from './purposes';
import type { ScanResult } from './resolve';
import { type ScanDispensing, type Scanned, useScanDispensing } from './useScanDispensing';

interface ResultSheetProps {
  result: ScanResult;
  role: string;
  facilityId: string;
  /** Clears the scanner for the next code. */
  onClose: () => void;
}

/** Mounted for each result: what is dispensed from it is about its prescription alone. */
export function ResultSheet(props: ResultSheetProps) {
  const { result, facilityId, onClose } = props;
  const dispensing = useScanDispensing(scannedIn(result), facilityId, onClose);
  const shown = shownOf(props, dispensing);
  if (dispensing.sheets || !shown) return dispensing.sheets;
  return (
    <Sheet visible title={shown.title} onClose={onClose}>
      <Stack>{shown.body}</Stack>
    </Sheet>
  );
}

function scannedIn(result: ScanResult): Scanned {
  if (result.kind === 'authentic') return result.prescription;
  return result.kind === 'match' ? { id: result.id } : {};
}

function shownOf({ result, role, onClose }: ResultSheetProps, dispensing: ScanDispensing) {
  switch (result.kind) {
    case 'person':
      return { title: PURPOSES[result.purpose].label, body: <PersonResult {...result} onDone={onClose} /> };
    case 'authentic':
      return {
        title: PURPOSES.prescription.label,
        body: (
          <AuthenticResult
            prescription={result.prescription}
            mayDispense={PHARMACY_ROLES.includes(role)}
            dispensing={dispensing}
            onDone={onClose}
          />
        ),
      };
    case 'unverified':
      return {
        title: PURPOSES.prescription.label,
        body: (
          <EmptyState
            emoji="⚠️"
            title="Prescription not verified"
            description={result.reason}
            actionLabel="Scan another"
            onAction={onClose}
            fill={false}
          />
        ),
      };
    case 'match':
      return { title: 'Verified Pack Match', body: <MatchResult {...result} dispensing={dispensing} /> };
    case 'item':
      return { title: 'Inventory item', body: <ItemResult item={result.item} onDone={onClose} /> };
    case 'pack':
      return { title: VERDICTS[result.check.verdict].title, body: <PackVerdict {...result} onDone={onClose} /> };
    default:
      return undefined;
  }
}

function ItemResult({ item, onDone }: { item: InventoryItem; onDone: () => void }) {
  // Unlike the stock list, which assumes a level of 10 where none is set.
  const isLow = item.quantity <= (item.reorderLevel ?? 0);
  return (
    <>
      <CardHead title={item.name}>
        <StatusBadge label={isLow ? 'Low stock' : 'In stock'} tone={isLow ? 'warning' : 'success'} />
      </CardHead>
      <Facts
        facts={[
          ['Quantity', amountOf(item)],
          ['Reorder at', item.reorderLevel],
          ['Price', item.price !== undefined && currency(item.price)],
          ['Expiry', expiryOf(item)],
          ['Batch', item.batchNumber],
          ['SKU', item.sku],
        ]}
      />
      <Button label="Scan another" variant="outline" onPress={onDone} />
    </>
  );
}
