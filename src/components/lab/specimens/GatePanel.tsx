import { BENCH_METHODS } from '@/components/shared/credit/methods';
import { useNetworkState } from '@/core/data/useNetworkState';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input, type InputProps } from '@/ui/fields/Input';
import { Text } from '@/ui/Text';

import type { QuickReceipt } from './useQuickReceipt';

interface GatePanelProps {
  receipt: QuickReceipt;
  pin: InputProps;
  reason: InputProps;
}

/** The two ways past an unpaid order: a receipt, which needs the network, or a supervisor's PIN. */
export function GatePanel({ receipt, pin, reason }: GatePanelProps) {
  const { online } = useNetworkState();
  return (
    <Card gap="md" tone="danger" elevation="none">
      <Text variant="label" tone="danger">
        Gate #1 Locked — Collect Receipt or STAT PIN
      </Text>
      <Caption text="Outpatient specimen draw requires a paid receipt, HMO pre-auth, B2B credit, or Supervisor STAT Override PIN." />
      {online && (
        <>
          <Choices
            label="Quick Front-Desk Receipt Settlement"
            options={BENCH_METHODS}
            value={receipt.tender}
            onChange={receipt.setTender}
          />
          <Input label="Amount (NGN)" keyboardType="numeric" {...receipt.amount.bind} />
          <Button
            label="Mark Paid"
            variant="secondary"
            loading={receipt.isRecording}
            disabled={receipt.isBlocked}
            onPress={receipt.record}
          />
        </>
      )}
      <Text variant="label" muted>
        Emergency STAT Supervisor PIN Override
      </Text>
      <Input
        label="Supervisor PIN (4-8 digits)"
        placeholder="Enter supervisor PIN"
        keyboardType="number-pad"
        secureTextEntry
        autoComplete="off"
        {...pin}
      />
      <Input
        label="Clinical Override Reason"
        placeholder="e.g. Unstable obstetric haemorrhage — STAT crossmatch"
        {...reason}
      />
    </Card>
  );
}
