import { DebtorFields } from '@/components/shared/credit/DebtorFields';
import { DeferredFee } from '@/components/shared/credit/DeferredFee';
import { creditMethodsOf, policyNote } from '@/components/shared/credit/useCreditPolicy';
import { naira } from '@/core/rules/money';
import { sumOf } from '@/core/rules/numbers';
import type { PayLaterAdjustment } from '@/core/rules/pricing/payLater';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';

import type { DispenseSelectionLine } from './selection';
import type { Settlement } from './useSettlement';

interface SettlementCardProps {
  settlement: Settlement;
  /** The server's, where it names one; else the lines are added up. */
  total?: number;
  lines: DispenseSelectionLine[];
}

export function SettlementCard({ settlement, total, lines }: SettlementCardProps) {
  const { policy, debtor, mode, setMode, isDeferred, depositText, setDepositText, body } = settlement;
  const payable = total ?? sumOf(lines.map(({ unitPrice = 0, qty }) => unitPrice * (qty || 1)));
  return (
    <Card gap="md">
      <Choices
        label="Settlement Mode"
        options={[{ value: 'cash', label: 'Paid / Cash' }, ...creditMethodsOf(policy)]}
        value={mode}
        onChange={setMode}
      />
      <Caption text={policyNote(policy)} />
      {isDeferred && (
        <>
          <Input
            label="Upfront Deposit (₦, optional / 0)"
            placeholder="0"
            keyboardType="numeric"
            value={depositText}
            onChangeText={setDepositText}
          />
          <DebtorFields debtor={debtor} />
          <DeferredFee
            principal={payable - (body.upfrontAmount ?? 0)}
            policy={policy}
            debtor={debtor}
            describe={(fee) => `${fee.label}: ${amountOf(fee)} · no compounding · ₦0 Quenmara cut`}
          />
        </>
      )}
    </Card>
  );
}

function amountOf({ waived, principalNgn, feeNgn, mode, value }: PayLaterAdjustment): string {
  if (waived) return 'Waived (₦0)';
  if (principalNgn > 0) return naira(feeNgn);
  return mode === 'flat_kobo' ? `${naira(value / 100)} flat` : `${value}% flat`;
}
