import type { LabOrder } from '@/core/rules/lab/labOrder';
import { PressScale } from '@/ui/PressScale';
import { StatusBadge } from '@/ui/StatusBadge';

/** Whether an order is paid for. A locked one can lead to where it is cleared. */
export function LabGate1Badge({ order, onPressLocked }: { order: LabOrder; onPressLocked?: () => void }) {
  const { gate, status } = order;
  // Nobody is to pay for it.
  if (status === 'cancelled') return null;
  if (gate.cleared) return <StatusBadge label={gate.badgeLabel} tone="success" />;
  const badge = <StatusBadge label="Gate #1 Unpaid · Collect Receipt or STAT PIN" tone="danger" />;
  if (!onPressLocked) return badge;
  return (
    <PressScale
      aria-label={gate.badgeLabel}
      accessibilityHint="Unpaid"
      hitSlop={9}
      frameStyle={{ maxWidth: '100%' }}
      onPress={onPressLocked}
    >
      {badge}
    </PressScale>
  );
}
