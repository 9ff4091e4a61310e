import { useNetworkState } from '@/core/data/useNetworkState';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Notice } from '@/ui/Notice';
import { StatusBadge } from '@/ui/StatusBadge';

import type { PartnerPharmacy } from '../partners';
import type { computeProPartialRemPreview, Rest } from './partial';

/** Unless told otherwise, the patient may claim the rest anywhere. */
export const OPEN_WALK_IN: Rest = { transferRemainder: true, targetPharmacyId: '', reason: '' };

interface RestOfferProps {
  preview: ReturnType<typeof computeProPartialRemPreview>;
  pharmacies: PartnerPharmacy[];
  /** The prescription takes no other dispense after this one. */
  isLast: boolean;
  rest: Rest;
  onChange: (change: Partial<Rest>) => void;
}

/** What a part leaves, and where the patient gets that. */
export function RestOffer({ preview, pharmacies, isLast, rest, onChange }: RestOfferProps) {
  const { lines, remCodePreview, willCreateRem } = preview;
  const { online } = useNetworkState();
  return (
    <>
      <Card gap="md" elevation="none">
        <CardHead title="Remaining Balance & -REM Preview">
          <StatusBadge
            label={remCodePreview ?? 'No -REM needed'}
            tone={remCodePreview ? 'warning' : 'success'}
            dot={false}
          />
        </CardHead>
        <Facts
          stacked
          facts={lines.map(({ name, dosage, dispensedNow, remainingAfter }) => [
            dots(name, dosage),
            `Now: ${dispensedNow} · Balance: ${remainingAfter}`,
          ])}
        />
      </Card>
      <Checkbox
        label="Split & issue -REM follow-up Rx for remaining unfilled balance"
        checked={rest.transferRemainder}
        onChange={(transferRemainder) => onChange({ transferRemainder })}
      />
      <Caption
        text={
          isLast &&
          lines.some(({ remainingAfter }) => remainingAfter > 0) &&
          'This prescription closes with what is handed over now: the patient gets the rest with its follow-up only.'
        }
      />
      {willCreateRem && (
        <>
          <RadioRows
            label="Target Partner Pharmacy (Optional)"
            options={[
              { value: '', label: 'Open Walk-In (Patient claims -REM at any partner pharmacy)' },
              ...pharmacies
                .slice(0, 6)
                .map(({ transferId, name, place }) => ({ value: transferId, label: name, hint: place })),
            ]}
            value={rest.targetPharmacyId}
            onChange={(targetPharmacyId) => onChange({ targetPharmacyId })}
          />
          {!online && !rest.targetPharmacyId && (
            <Notice
              tone="warning"
              text="Without a network, nobody here gets to see the follow-up's PIN"
              note="Choose the pharmacy that is to hand over the rest."
            />
          )}
        </>
      )}
      <Input
        label="Dispensing & Stock Reason"
        placeholder="e.g. Partial stock at counter, remainder issued as -REM"
        value={rest.reason}
        onChangeText={(reason) => onChange({ reason })}
      />
    </>
  );
}
