import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { facilitiesApi } from '@/core/api/endpoints/facilities';
import { fieldsOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { recordsOf } from '@/core/rules/answers';
import { inWords } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import type { Choice } from '@/ui/fields/Choices';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Notice } from '@/ui/Notice';
import { useFields } from '@/ui/sending/useFields';

import type { OrderWrites } from './useOrderWrites';

const DIAGNOSTIC_TRANSFER_REASONS = [
  'Outside facility licensure tier / equipment required',
  'Equipment maintenance / reagent out of stock',
  'Specialized confirmatory testing required',
  'Patient relocated / requested transfer',
] as const;

export type TransferChoice = ReturnType<typeof useTransferChoice>;

/** Held by the worklist: a bench that is out of a reagent sends order after order to the same partner. */
export const useTransferChoice = () => useFields({ destination: '', reason: DIAGNOSTIC_TRANSFER_REASONS[0] });

interface TransferPanelProps {
  orderId: string;
  choice: TransferChoice;
  writes: OrderWrites;
}

export function TransferPanel({
  orderId,
  choice: { fields, set, bindChoice },
  writes: { write, busy },
}: TransferPanelProps) {
  const { data: partners = [], loading, error, reload } = useLoad('partners', loadPartners, { on: 'open' });
  const targetFacilityId = fields.destination || (partners[0]?.value ?? '');
  const transfer = () =>
    write(
      'transfer',
      () => diagnosticsApi.transfer(orderId, { targetFacilityId, reason: fields.reason }),
      'Order transferred to partner facility',
      !targetFacilityId && 'Please choose an accredited partner facility',
    );
  return (
    <Card gap="md" elevation="none">
      <RadioRows
        label="Select Accredited Destination Facility"
        options={partners.map((partner) => ({ ...partner, disabled: busy() }))}
        value={targetFacilityId}
        onChange={(destination) => set('destination', destination)}
      />
      {error && (
        <Notice
          tone="warning"
          text="Partner facilities could not be read"
          button={{ label: 'Try again', onPress: () => void reload() }}
        />
      )}
      {loading && <Caption text="Loading accredited partner facilities…" />}
      <RadioRows<string>
        label="Transfer Reason"
        options={DIAGNOSTIC_TRANSFER_REASONS.map((value) => ({ value, label: value, disabled: busy() }))}
        {...bindChoice('reason')}
      />
      <Button
        label={busy('transfer') ? 'Transferring…' : 'Confirm Partner Facility Transfer'}
        disabled={busy()}
        onPress={transfer}
      />
    </Card>
  );
}

const loadPartners = async (): Promise<Choice<string>[]> =>
  recordsOf(fieldsOf(await facilitiesApi.search({ limit: 25 })).facilities).flatMap(({ facilityId, name, type }) => {
    const value = text(facilityId);
    const kind = text(type);
    return value ? [{ value, label: `${text(name) ?? value}${kind ? ` (${inWords(kind)})` : ''}` }] : [];
  });
