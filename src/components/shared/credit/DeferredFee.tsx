import { naira } from '@/core/rules/money';
import { computePayLaterAdjustment, type PayLaterAdjustment } from '@/core/rules/pricing/payLater';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { Text } from '@/ui/Text';

import type { CreditPolicy } from './useCreditPolicy';

interface DeferredFeeProps {
  /** What is left to the credit book, in naira. */
  principal: number;
  policy: CreditPolicy;
  debtor: { isWaived: boolean; setWaived: (isWaived: boolean) => void };
  disabled?: boolean;
  /** A line of the desk's own in place of the two usual ones. */
  describe?: (adjustment: PayLaterAdjustment) => string;
}

/** What paying later will cost; nothing where the facility charges no fee. A preview: the server applies the fee. */
export function DeferredFee({ principal, policy: { fee }, debtor, disabled, describe }: DeferredFeeProps) {
  if (fee.value <= 0) return null;
  const { isWaived, setWaived } = debtor;
  const adjustment = computePayLaterAdjustment({ principalNgn: principal, config: fee, waived: isWaived });
  return (
    <Card gap="xs" sunken>
      <Text variant="label">{(describe ?? sumUp)(adjustment)}</Text>
      {!describe && <Caption text="One-time flat fee — no compounding interest · ₦0 Quenmara cut" />}
      {fee.allowPerInvoiceWaiver && (
        <SwitchRow title={`Waive ${fee.label}`} isOn={isWaived} onChange={setWaived} disabled={disabled} />
      )}
    </Card>
  );
}

const sumUp = ({ principalNgn, label, waived, feeNgn, totalWithFeeNgn }: PayLaterAdjustment) =>
  `Deferred Principal: ${naira(principalNgn)} · ${label}: ${waived ? 'Waived (₦0)' : naira(feeNgn)} → Total ${naira(totalWithFeeNgn)}`;
