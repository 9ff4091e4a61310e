import type { CredentialGateState } from '@/components/account/credentials/useCredentialGate';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { hasStatus } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { claimBlockedLabel } from '@/core/rules/queue/queueLabels';
import { waitedSince } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { TriageBadge } from '@/ui/TriageBadge';
import { useNow } from '@/ui/useNow';

import { BriefUnread } from '../brief/BriefUnread';
import { BriefView } from '../brief/BriefView';
import { extractBrief } from '../brief/intakeBrief';
import { openPatientChart } from '../links';
import { bandOfRow, isYetToBeSeen, shownNameOf, waitingSince, type QueueRow } from '../queueRow';
import { recoveryOf } from './claimRecovery';
import { ClaimRefusalNotice } from './ClaimRefusalNotice';
import { PreventivePanel } from './PreventivePanel';
import { isQueuePatientOnline } from './queueOrder';
import type { QueueViewer } from './queueViewer';
import type { ClaimRefusal, QueueActions } from './useQueueActions';

interface PatientBriefSheetProps {
  row: QueueRow;
  opening: number;
  viewer: QueueViewer;
  gate: CredentialGateState;
  refusal?: ClaimRefusal;
  actions: QueueActions;
}

/** What is known of a waiting patient, and the button that takes them. */
export function PatientBriefSheet(props: PatientBriefSheetProps) {
  const { row, opening, viewer, actions } = props;
  const { id, patientId } = row;
  const briefKey = viewer.isReceptionist ? null : `${id} ${opening}`;
  const brief = useLoad(briefKey, () => doctorApi.brief(id).then(extractBrief), { on: 'open' });
  const now = useNow(60_000);
  const isOnline = isQueuePatientOnline(row, now);
  const presence = isOnline ? '🟢 Online & available now' : '🕒 Joined earlier today — claiming will notify patient';
  return (
    <Sheet
      visible
      onClose={actions.closeBrief}
      title="Patient brief"
      footer={
        viewer.mayClaim && (
          <Stack gap="sm">
            <Claim {...props} isOnline={isOnline} />
          </Stack>
        )
      }
    >
      <Stack>
        <Row between>
          <Text variant="heading" grow>
            {shownNameOf(row)}
          </Text>
          <TriageBadge band={bandOfRow(row)} />
        </Row>
        <Caption text={dots(`Waited ${waitedSince(waitingSince(row), now)}`, row.type ?? 'consultation', presence)} />
        {brief.loading ? (
          <LoadingList count={2} />
        ) : brief.error && !brief.data && !hasStatus(brief.error, 404) ? (
          <BriefUnread onRetry={brief.reload} />
        ) : (
          <BriefView brief={brief.data ?? extractBrief()} />
        )}
        <PreventivePanel patientId={patientId} />
        {!!patientId && (
          <Button
            label="View Patient Chart"
            variant="outline"
            size="sm"
            onPress={() => {
              actions.closeBrief();
              openPatientChart(patientId, id, row.patientName);
            }}
          />
        )}
        {viewer.mayClaim && <Otherwise row={row} viewer={viewer} actions={actions} />}
        {!viewer.mayClaim && <Caption text={viewer.isReceptionist ? FOR_RECEPTION : FOR_OTHERS} center />}
      </Stack>
    </Sheet>
  );
}

const FOR_RECEPTION = 'Waiting for a clinician. Reception can see the queue but cannot open the consultation.';
const FOR_OTHERS =
  'Waiting for a doctor. You can see this patient in the queue, but only a doctor can take the consultation.';

function Claim({ row, gate, refusal, actions, isOnline }: PatientBriefSheetProps & { isOnline: boolean }) {
  const obstacle = obstacleOf(row, gate);
  const recovery = recoveryOf(row, gate.blocked);
  return (
    <>
      {refusal && <ClaimRefusalNotice refusal={refusal} row={row} actions={actions} />}
      <Button
        label={isOnline ? 'Claim & Attend Now' : 'Claim & Notify Patient (Follow-Up)'}
        size="lg"
        loading={actions.isClaiming(row)}
        disabled={!!obstacle}
        onPress={() => actions.claim(row)}
      />
      <Caption text={obstacle} center />
      {!!obstacle && recovery && (
        <Button label={recovery.ctaLabel} variant="outline" size="sm" onPress={() => actions.recover(recovery, row)} />
      )}
    </>
  );
}

/** At the end of the brief, so that the footer leaves room to read it. */
function Otherwise({ row, viewer, actions }: Pick<PatientBriefSheetProps, 'row' | 'viewer' | 'actions'>) {
  if (!viewer.mayControl || row.doctorId || !isYetToBeSeen(row)) return null;
  const isRequeuing = actions.isRequeuing(row);
  return (
    <Row equal={140}>
      {!!row.queueId && (
        <Button
          label={isRequeuing ? 'Re-queuing…' : '↩ Re-queue (Back of Line)'}
          variant="outline"
          size="sm"
          loading={isRequeuing}
          onPress={() => actions.requeue(row)}
        />
      )}
      <Button label="Can't see this patient" variant="ghost" size="sm" onPress={() => actions.askDecline(row)} />
    </Row>
  );
}

function obstacleOf({ canClaim, claimBlockedReason }: QueueRow, { blocked, status }: CredentialGateState) {
  if (blocked) return status?.message || 'You cannot claim patients until your professional licence is verified.';
  return claimBlockedLabel(claimBlockedReason) ?? (canClaim === false ? 'Cannot be claimed right now' : undefined);
}
