import { useState } from 'react';

import { plural } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Stack } from '@/ui/Stack';
import { toast } from '@/ui/toast';

import type { Desk } from '../prescription/desk';
import { type Dispense, type DispenseSelectionLine, isFullSelection } from './selection';
import { SettlementCard } from './SettlementCard';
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
  const { total, lines, settlement, busy, onDispense, onTransfer } = props;
  const [asked, setAsked] = useState<'notes' | 'credit'>();
  const answer = (go: () => void) => () => {
    setAsked(undefined);
    go();
  };
  const ticked = lines.filter(({ checked }) => checked).length;
  const isFull = isFullSelection(lines);
  const all = settlement.isDeferred ? 'Dispense all on Credit / Pay Later' : 'Dispense all';

  const dispenseAll = () => onDispense({ kind: 'full', body: settlement.body });
  const openPartial = () => (settlement.isDeferred ? setAsked('credit') : props.onPartial());
  const doDispense = () => {
    if (!ticked) toast.error('Select at least one medication');
    else if (!isFull) openPartial();
    else if (settlement.fault) toast.error(settlement.fault);
    else if (lines.some(({ subNote }) => subNote.trim())) setAsked('notes');
    else dispenseAll();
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
      <Button label="⚖️ Partial Dispense (-REM)" variant="outline" disabled={busy()} onPress={openPartial} />
      <Button label="↗️ Transfer Rx / Remainder" variant="outline" disabled={busy()} onPress={onTransfer} />
      <Caption center text="Controlled substances will prompt for an OTP." />
      <ConfirmSheet
        visible={asked === 'notes'}
        title="Your notes would not be sent"
        text="Substitution notes go with a partial dispense only, which can hold every line in full."
        verb="Review with the notes"
        cancel="Go back"
        onConfirm={answer(openPartial)}
        onClose={() => setAsked(undefined)}
      >
        <Button label="Dispense all without notes" variant="outline" onPress={answer(dispenseAll)} />
      </ConfirmSheet>
      <ConfirmSheet
        visible={asked === 'credit'}
        title="A part records no debt"
        text="Only a full dispense goes on the credit book. What is handed over in part has to be paid or noted there separately."
        verb="Go on without credit"
        cancel="Go back"
        onConfirm={answer(props.onPartial)}
        onClose={() => setAsked(undefined)}
      />
    </Stack>
  );
}
