import { router } from 'expo-router';
import { useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { hasStatus } from '@/core/api/errors';
import { wordOf } from '@/core/rules/answers';
import { privacyName } from '@/core/rules/names';
import { titleCase } from '@/core/rules/words';
import { useKeyboardVisible } from '@/ui/keyboard';
import { ErrorView } from '@/ui/lists/ErrorView';
import { Scroller } from '@/ui/screens/Scroller';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { Subject } from '@/ui/Subject';
import { ThreadScreen } from '@/ui/Thread';

import { BriefTab } from '../brief/BriefTab';
import { ChatThread } from '../chat/ChatThread';
import { PinnedClinicalContextHeader } from '../context/PinnedClinicalContextHeader';
import { AICopilotFloatingPill } from '../copilot/AICopilotFloatingPill';
import { recordedNurseHx } from '../history/recordedNurseHx';
import { useNurseHxDraft } from '../history/useNurseHxDraft';
import { OrdersTab } from '../orders/OrdersTab';
import type { ConsultationRecord } from './consultation';
import { ConsultHeaderTopBar } from './ConsultHeaderTopBar';
import { ConsultMetaBannerBlock } from './ConsultMetaBannerBlock';
import { type Clinician, useClinician } from './useClinician';
import { type ConsultRecords, useConsultRecords } from './useConsultRecords';
import { useWorkspace } from './useWorkspace';
import { WorkspaceSheets } from './WorkspaceSheets';

const DOCTOR_TABS = [
  { value: 'brief', label: 'Brief & Note' },
  { value: 'chat', label: 'Chat' },
  { value: 'orders', label: 'Orders' },
] as const;

const NURSE_TABS = [
  { value: 'brief', label: 'Summary' },
  { value: 'chat', label: 'Chat' },
] as const;

/** A window's, in points at the usual size of text. Below it, what stands above a tab would leave it no room. */
const LEAST_HEIGHT = 520;

type Tab = (typeof DOCTOR_TABS)[number]['value'];

/** One consultation, from the claim to the last addendum. */
export function ConsultDetail() {
  const id = wordOf(useRouteParams().id);
  return <Consultation key={id} id={id} />;
}

function Consultation({ id }: { id: string }) {
  const clinician = useClinician();
  const records = useConsultRecords(id, clinician.id);
  const { consult, summary, error, loadConsult } = records;
  // What is no longer there offers no step, though it is still held.
  if (consult && !hasStatus(error, 404)) {
    return (
      <Subject name={privacyName(consult.patientName ?? summary?.patient.name)} inSheets>
        <OpenConsultation id={id} consult={consult} records={records} clinician={clinician} />
      </Subject>
    );
  }
  return (
    <ThreadScreen>
      <ConsultHeaderTopBar name="Consultation" subtitle="View patient records" {...linksOf(id, clinician)} />
      {error ? (
        <ErrorView message={error.message} onRetry={loadConsult} />
      ) : (
        <Stack role="progressbar" aria-label="Loading">
          <Skeleton height={44} />
          <Skeleton height={120} />
          <Skeleton height={160} />
        </Stack>
      )}
    </ThreadScreen>
  );
}

interface OpenConsultationProps {
  id: string;
  consult: ConsultationRecord;
  records: ConsultRecords;
  clinician: Clinician;
}

function OpenConsultation({ id, consult, records, clinician }: OpenConsultationProps) {
  const workspace = useWorkspace(id, consult, records, clinician);
  const { name, advice, canWrite, sheets, notes, proposals, differential, reloadConsultOrders } = workspace;
  const nurseHx = useNurseHxDraft(id, recordedNurseHx(consult, workspace.brief, workspace.summary?.raw));

  // The address chooses the tab until the person does.
  const [picked, pick] = useState<Tab>();
  const asked = useRouteParams().tab;
  const tabs: readonly { value: Tab; label: string }[] = clinician.isNurseView ? NURSE_TABS : DOCTOR_TABS;
  const tab = picked ?? tabs.find(({ value }) => value === asked)?.value ?? 'brief';
  const showTab = (next: Tab) => {
    pick(next);
    if (next !== tab) void reloadConsultOrders();
  };

  const isKeyboardUp = useKeyboardVisible();
  const { height, fontScale } = useWindowDimensions();
  const isLow = height / fontScale < LEAST_HEIGHT;
  const isCompact = isKeyboardUp && (tab === 'chat' || isLow);
  const isStandingAboveChat = tab === 'chat' && !isCompact && !isLow;
  const standing = <ConsultMetaBannerBlock workspace={workspace} onShowOrders={() => showTab('orders')} />;
  return (
    <ThreadScreen keyboardAware={tab !== 'chat'} maxWidth={1200}>
      <ConsultHeaderTopBar
        name={name}
        subtitle={`${titleCase(consult.type) || 'Consultation'} · View patient records`}
        compact={isCompact}
        {...linksOf(id, clinician, consult)}
      />
      {isStandingAboveChat && (
        // A claim and results at once would leave a small phone no room for the chat.
        <Scroller maxHeight="35%">{standing}</Scroller>
      )}
      {clinician.seesContext && !isCompact && (
        <PinnedClinicalContextHeader workspace={workspace} keyboardVisible={isKeyboardUp} />
      )}
      <SegmentedTabs options={tabs} value={tab} onChange={showTab} />
      {tab === 'chat' ? (
        <ChatThread
          consultationId={id}
          isCompleted={consult.isDone}
          careChannelStatus={consult.channelStatus}
          onActivity={() => differential.scheduleDdxRefresh('chat_activity')}
        />
      ) : (
        <Scroller key={tab}>
          <Stack top="xs" bottom="4xl">
            {standing}
            {tab === 'brief' ? (
              <BriefTab workspace={workspace} nurseHx={nurseHx} />
            ) : (
              <OrdersTab workspace={workspace} />
            )}
            {/* Room to scroll the last button clear of the co-pilot. */}
            <Stack top="base" />
          </Stack>
        </Scroller>
      )}
      <WorkspaceSheets workspace={workspace} />
      {!consult.isDone && !isCompact && (
        <AICopilotFloatingPill
          advice={advice}
          bottomOffset={tab === 'chat' ? 76 : 24}
          onSetDiagnosis={canWrite ? (diagnosis) => notes.saveDiagnosis(diagnosis) : undefined}
          onAcceptManagementPlan={canWrite ? proposals.acceptManagementPlan : undefined}
          onOpenPrescribe={clinician.canOrder ? proposals.openPrescribeWithIntervention : undefined}
          onOpenLabOrder={clinician.canOrder ? () => sheets.open('labOrder') : undefined}
        />
      )}
    </ThreadScreen>
  );
}

function linksOf(id: string, { isNurseView, canClaim }: Clinician, consult?: ConsultationRecord) {
  const segment = encodeURIComponent(id);
  // Whoever calls an unclaimed patient leaves them in the line, for a colleague to claim or to close.
  const isToBeClaimed = canClaim && !consult?.doctorId && !consult?.isDone;
  return {
    canCall: !isNurseView && !!consult && !isToBeClaimed,
    onOpenSummary: () => router.push(`/patient-summary/${segment}`),
    onOpenVideo: () => router.push(`/video/${segment}`),
    onOpenAudio: () => router.push(`/video/${segment}?mode=audio`),
  };
}
