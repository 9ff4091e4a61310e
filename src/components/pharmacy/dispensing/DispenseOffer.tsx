import { plural } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Stack } from '@/ui/Stack';
import { toast } from '@/ui/toast';

import type { Desk } from '../prescription/desk';
import { type DispenseSelectionLine, isFullSelection } from './selection';
import { SettlementCard } from './SettlementCard';
import type { Dispense } from './useDispenser';
import type { Settlement } from './useSettlement';

interface DispenseOfferProps {
  total?: number;
  lines: DispenseSelectionLine[];
  settlement: Settlement;
  busy: Desk['busy'];
  onDispense: (dispense: Dispense) => void;
  onPartial: () => void;
  onTransfer: () => void;
}

export function DispenseOffer(props: DispenseOfferProps) {
  const { total, lines, settlement, busy, onDispense, onPartial, onTransfer } = props;
  const ticked = lines.filter(({ checked }) => checked).length;
  const isFull = isFullSelection(lines);
  const all = settlement.isDeferred ? 'Dispense all on Credit / Pay Later' : 'Dispense all';

  const doDispense = () => {
    if (!ticked) toast.error('Select at least one medication');
    else if (!isFull) onPartial();
    else if (settlement.fault) toast.error(settlement.fault);
    else onDispense({ kind: 'full', body: settlement.body });
  };
  return (
    <Stack>
      <SettlementCard settlement={settlement} total={total} lines={lines} />
      <Button
        label={isFull ? all : `Review -REM Partial (${plural(ticked, 'item')})`}
        size="lg"
        loading={busy('dispense')}
        disabled={busy()}
        onPress={doDispense}
      />
      <Button label="⚖️ Partial Dispense (-REM)" variant="outline" disabled={busy()} onPress={onPartial} />
      <Button label="↗️ Transfer Rx / Remainder" variant="outline" disabled={busy()} onPress={onTransfer} />
      <Caption center text="Controlled substances will prompt for an OTP." />
    </Stack>
  );
}
