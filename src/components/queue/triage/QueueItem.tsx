import { Button, type ButtonProps } from '@/ui/Button';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { isHeldBy, isWaiting, isYetToBeSeen, type QueueReadiness, type QueueRow } from '../queueRow';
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

/** A patient's card, and close under it what stands in the way of a claim and what can be done instead. */
export function QueueItem({ row, viewer, isUnlicensed, actions }: QueueItemProps) {
  const waits = isWaiting(row);
  const recovery = waits && viewer.mayClaim && recoveryOf(row, isUnlicensed);
  return (
    <Stack gap="sm" bottom="md">
      <TriageCard consultation={row} onPress={() => actions.open(row)} />
      {recovery && (
        <Notice
          tone="warning"
          text={`⛔ ${recovery.badge}`}
          button={{ label: recovery.ctaLabel, onPress: () => actions.recover(recovery, row) }}
        />
      )}
      <Row end wrap>
        {waits && row.isIntakeKnown && <Readiness {...row.readiness} />}
        <Controls row={row} viewer={viewer} actions={actions} />
      </Row>
    </Stack>
  );
}

const Readiness = ({ bucket, gapCount }: QueueReadiness) =>
  bucket !== 'lab' && (
    <Row>
      {bucket === 'ready' ? (
        <StatusBadge label="📋 Full history" tone="success" dot={false} />
      ) : (
        <StatusBadge label={`⚠️ History gaps${gapCount ? ` (${gapCount})` : ''}`} tone="warning" dot={false} />
      )}
    </Row>
  );

function Controls({ row, viewer, actions }: Omit<QueueItemProps, 'isUnlicensed'>) {
  if (row.status === 'holding') {
    return (
      <Control
        label="Restore Patient to Waiting Line"
        loading={actions.isHolding}
        onPress={() => actions.restore(row)}
      />
    );
  }
  const waits = isWaiting(row);
  const isMineAndOpen = isHeldBy(row, viewer.id) && isYetToBeSeen(row);
  if (!viewer.mayControl || (!waits && !isMineAndOpen)) return null;
  const isRequeuing = actions.isRequeuing(row);
  return (
    <>
      <Control label="Place on Hold (15m)" onPress={() => actions.askHold(row)} />
      {waits && (
        <Control
          label={isRequeuing ? 'Re-queuing…' : '↩ Re-queue'}
          disabled={!row.queueId || isRequeuing}
          onPress={() => actions.requeue(row)}
        />
      )}
      <Control
        variant="ghost"
        label={waits ? "Can't see this patient" : 'Patient did not show'}
        accessibilityLabel={waits ? 'Decline this patient request' : 'Mark patient as no-show'}
        onPress={() => actions.askDecline(row, waits ? undefined : 'no_show')}
      />
    </>
  );
}

const Control = (button: ButtonProps) => <Button variant="outline" size="sm" fullWidth={false} {...button} />;
