import { type SmallButton, SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { StatusBadge } from '@/ui/StatusBadge';

import { isClosed, isHeldBy, isWaiting, isYetToBeSeen, type QueueReadiness, type QueueRow } from '../queueRow';
import { recoveryOf } from './claimRecovery';
import type { QueueViewer } from './queueViewer';
import { TriageCard } from './TriageCard';
import type { QueueActions } from './useQueueActions';

interface QueueItemProps {
  row: QueueRow;
  viewer: QueueViewer;
  isUnlicensed: boolean;
  actions: QueueActions;
}

/** A patient's card, and at its foot what stands in the way of a claim and what can be done instead. */
export function QueueItem({ row, viewer, isUnlicensed, actions }: QueueItemProps) {
  const waits = isWaiting(row);
  const recovery = waits && viewer.mayClaim && recoveryOf(row, isUnlicensed);
  const showsReadiness = waits && row.isIntakeKnown && row.readiness.bucket !== 'lab';
  const controls = controlsOf(row, viewer, actions);
  const footer = (recovery || showsReadiness || controls.length > 0) && (
    <>
      {recovery && (
        <Notice
          tone="warning"
          text={`⛔ ${recovery.badge}`}
          button={{ label: recovery.ctaLabel, onPress: () => actions.recover(recovery, row) }}
        />
      )}
      <SmallButtons end variant="outline" buttons={controls}>
        {showsReadiness && <Readiness {...row.readiness} />}
      </SmallButtons>
    </>
  );
  return <TriageCard consultation={row} onPress={() => actions.open(row)} footer={footer} />;
}

const Readiness = ({ bucket, gapCount }: QueueReadiness) =>
  bucket === 'ready' ? (
    <StatusBadge label="📋 Full history" tone="success" dot={false} />
  ) : (
    <StatusBadge label={`⚠️ History gaps${gapCount ? ` (${gapCount})` : ''}`} tone="warning" dot={false} />
  );

function controlsOf(row: QueueRow, viewer: QueueViewer, actions: QueueActions): SmallButton[] {
  if (row.status === 'holding') {
    return [
      {
        label: 'Restore Patient to Waiting Line',
        loading: actions.isHolding(row),
        onPress: () => actions.restore(row),
      },
    ];
  }
  if (!viewer.mayControl) return [];
  const hold = { label: 'Place on Hold (15m)', onPress: () => actions.askHold(row) };
  if (isWaiting(row)) {
    const isRequeuing = actions.isRequeuing(row);
    return [
      hold,
      {
        label: isRequeuing ? 'Re-queuing…' : '↩ Re-queue',
        disabled: !row.queueId || isRequeuing,
        onPress: () => actions.requeue(row),
      },
      {
        label: "Can't see this patient",
        accessibilityLabel: 'Decline this patient request',
        variant: 'ghost',
        onPress: () => actions.askDecline(row),
      },
    ];
  }
  if (!isHeldBy(row, viewer.id) || isClosed(row)) return [];
  return [
    ...(isYetToBeSeen(row) ? [hold] : []),
    // To claim and open a visit begins it, whether the patient comes or not.
    {
      label: 'Patient did not show',
      accessibilityLabel: 'Mark patient as no-show',
      variant: 'ghost',
      onPress: () => actions.askDecline(row, 'no_show'),
    },
  ];
}
