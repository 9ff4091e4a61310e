/*
 * Shows one lab order on the console with the steps that can be taken on it now. The order's state
 * and the user's role together choose the buttons. Each button either opens a sheet through onOpen
 * or acts at once through onTake; the card itself changes nothing and leaves both to its parent.
 * The remaining props describe a queued tube and go to QueuedTube and to the label of the
 * collection button.
 */
import {
  isAwaitingValidation,
  isCollectable,
  isIncoming,
  isOnBench,
  isPayable,
  isProcessed,
  isQcReviewable,
  isReceivable,
  isReleased,
  type LabOrder,
} from '@/core/rules/lab/labOrder';
import { titleCase } from '@/core/rules/words';
import type { ButtonVariant } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Text } from '@/ui/Text';

import { LabGate1Badge } from '../orders/LabGate1Badge';
import { OrderSummary } from '../orders/OrderSummary';
import { stepForGate } from '../orders/stepForMatch';
import { useLabRole } from '../orders/useLabRole';
import type { LabStep, OpenStep } from '../orders/useLabSheets';
import { drawLabel, QueuedTube, type QueuedTubeProps } from '../specimens/QueuedTube';
import { TubePanel } from '../specimens/TubePanel';
import type { OneTapStep } from './useOneTapSteps';

interface ConsoleCardProps extends QueuedTubeProps {
  order: LabOrder;
  /** How many critical values are still to be read back. */
  due: number;
  /**
   * Applies to the order as a whole: all of its buttons show loading together, so no second step
   * looks open while one is running.
   */
  isBusy: boolean;
  onOpen: OpenStep;
  onTake: (step: OneTapStep, order: LabOrder) => void;
}

export function ConsoleCard({ order, due, isBusy, onOpen, onTake, ...tube }: ConsoleCardProps) {
  const role = useLabRole();
  const { isBench, isDeskOrAdmin } = role;
  // The step that would unlock the order for this role. Without one, the gate badge can't be
  // pressed.
  const gateStep = stepForGate(order, role);
  const isStaff = isBench || isDeskOrAdmin;
  // For steps that need a form: the button only opens the sheet for this order.
  const opens = (step: LabStep, label: string, variant: ButtonVariant) => ({
    label,
    variant,
    loading: isBusy,
    onPress: () => onOpen(step, order),
  });
  // For steps that need no further input: one tap carries them out.
  const takes = (step: OneTapStep, label: string, variant: ButtonVariant) => ({
    label,
    variant,
    loading: isBusy,
    onPress: () => onTake(step, order),
  });

  // A condition that fails leaves a false value in place of its button. Upload Results and
  // Complete open the same results sheet. The read-back is offered when values are due or the
  // order has a result: with due at 2 it reads "Critical Read-Back (2 due)" in the danger variant,
  // with 0 the plain outline one.
  const bench = [
    isReceivable(order) && takes('receive', 'Receive', 'primary'),
    isCollectable(order) && opens('specimen', drawLabel(order, tube, 'Sample Collected'), 'outline'),
    isOnBench(order) && opens('results', 'Upload Results', 'secondary'),
    isOnBench(order) && opens('rejection', 'Reject Sample', 'danger'),
    isQcReviewable(order) && opens('qc', 'QC Review', 'secondary'),
    isAwaitingValidation(order) && opens('release', 'MLSCN Release Sign-Off', 'primary'),
    (due > 0 || !!order.resultId) && opens(...readBackOffer(due)),
    isOnBench(order) && opens('results', 'Complete', 'primary'),
  ];
  // These carry no conditions of their own; whether the order is released is checked where they
  // are used.
  const release = [
    opens('handout', order.isHandedOut ? 'Reprint / Handout' : 'Print & Handout', 'secondary'),
    takes('print', 'Print Release', 'outline'),
    takes('handOut', 'Record Handout', 'outline'),
  ];
  // The groups are joined in a fixed order: payment, bench work, read-back, release. A processed
  // order offers the read-back only while something is due, unlike the bench group, where an
  // existing result is enough.
  return (
    <Card gap="sm">
      <OrderSummary order={order} lead={titleCase(order.priority)} />
      <LabGate1Badge order={order} onPressLocked={gateStep && (() => onOpen(gateStep, order))} />
      <QueuedTube {...tube} />
      <Specimen order={order} />
      {!!order.rejection && (
        <Text variant="label" tone="danger">
          {order.rejection}
        </Text>
      )}
      <SmallButtons
        buttons={[
          isDeskOrAdmin && isPayable(order) && opens('payment', 'Collect Payment', 'primary'),
          ...(isBench && isIncoming(order) ? bench : []),
          isBench && isProcessed(order) && due > 0 && opens(...readBackOffer(due)),
          ...(isStaff && isReleased(order) ? release : []),
        ]}
      />
    </Card>
  );
}

/** One that was closed without being logged stays in sight. */
export const readBackOffer = (due: number): [step: LabStep, label: string, variant: ButtonVariant] =>
  due > 0 ? ['due', `Critical Read-Back (${due} due)`, 'danger'] : ['critical', 'Critical Read-Back', 'outline'];

/**
 * A tube code takes precedence and gets the full panel, with the accession as a line in it. With
 * an accession alone there is a text and a prompt to scan.
 */
function Specimen({ order: { tubeCode, accession, checkPair } }: { order: LabOrder }) {
  if (tubeCode) {
    return (
      <TubePanel
        code={tubeCode}
        pills={[checkPair && `PAIR: ${checkPair}`]}
        lines={[accession && `Accession: ${accession}`]}
      />
    );
  }
  // Neither code nor accession: there is no specimen to name yet.
  if (!accession) return null;
  return (
    <>
      <Text variant="label">{`🔖 Specimen: ${accession}`}</Text>
      <Caption text="Scan to match this specimen with the lab order." />
    </>
  );
}
