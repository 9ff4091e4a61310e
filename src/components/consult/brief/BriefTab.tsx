import { BriefUnread } from '@/components/queue/brief/BriefUnread';
import { BriefView } from '@/components/queue/brief/BriefView';
import { ConsultAddendaTimeline } from '@/components/queue/visit/ConsultAddendaTimeline';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { SkeletonCard } from '@/ui/SkeletonCard';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { consultationType } from '../context/consultContext';
import { NurseCards } from '../history/NurseCards';
import type { NurseHxDraft } from '../history/useNurseHxDraft';
import { ConsultTranscriptionSection } from '../notes/ConsultTranscriptionSection';
import { DiagnosisCard } from '../notes/DiagnosisCard';
import { NotesPanel } from '../notes/NotesPanel';
import type { Workspace } from '../workspace/useWorkspace';
import { CompletedConsultActionsCard } from './CompletedConsultActionsCard';
import { CallSummaryCard, PointOfCareRecordsCard, UpstreamContextCard } from './contextCards';
import { DoctorReadyPacketCard } from './DoctorReadyPacketCard';
import { LongitudinalSynthesisCard } from './LongitudinalSynthesisCard';

/** What is known of the patient and, beside it where there is room, what the clinician makes of it. */
export const BriefTab = ({ workspace, nurseHx }: { workspace: Workspace; nurseHx: NurseHxDraft }) => (
  <Columns>
    <Column>
      <Known workspace={workspace} />
    </Column>
    <Column>
      <Work workspace={workspace} nurseHx={nurseHx} />
    </Column>
  </Columns>
);

function Known({ workspace }: { workspace: Workspace }) {
  const { id, consult, brief, isBriefAwaited, isBriefRead, reloadBrief } = workspace;
  const { summary, context, signs, pocTests, canWrite, draft, proposals, arrival } = workspace;
  // The brief tells what the intake alone knows; once the visit has its own, or without a brief, all stand together.
  const shownHere = consult.vitals || !brief.hasContent ? signs : [];
  const gaps = brief.historyGaps.length ? brief.historyGaps : context.consultHistoryGaps;
  return (
    <Stack>
      <DoctorReadyPacketCard
        consultationId={id}
        arrival={arrival}
        compact={brief.hasContent}
        missingDomains={context.mergedMissingDomains}
        historyGaps={gaps}
      />
      {context.hasCallRecord && <CallSummaryCard {...context} />}
      {summary?.longitudinalSynthesis && <LongitudinalSynthesisCard synthesis={summary.longitudinalSynthesis} />}
      {!brief.hasContent && !!consult.complaint && (
        <Card title="Chief complaint" gap="md">
          <Text>{consult.complaint}</Text>
        </Card>
      )}
      {isBriefAwaited ? (
        <SkeletonCard />
      ) : !isBriefRead ? (
        <BriefUnread onRetry={reloadBrief} />
      ) : (
        <BriefView
          // What is adopted from it are the signs on show.
          brief={{ ...brief, vitals: signs }}
          hideHeaderDemographics
          hideCareSettingPill={!!context.careSettingDisplay}
          hideVitals={shownHere.length > 0}
          hideTriageBadge={!!consult.triageBand}
          onAppendToNote={canWrite ? proposals.handleAppendToNote : undefined}
          onSetDiagnosis={canWrite ? (diagnosis) => draft.setState({ diagnosis }) : undefined}
          onAdoptAll={canWrite ? proposals.handleAdoptAllBrief : undefined}
        />
      )}
      {shownHere.length + pocTests.length > 0 && <PointOfCareRecordsCard signs={shownHere} pocTests={pocTests} />}
      <UpstreamContextCard
        {...context}
        missingDomainsToShow={brief.hasContent ? context.extraConsultMissingDomains : context.mergedMissingDomains}
      />
    </Stack>
  );
}

function Work({ workspace, nurseHx }: { workspace: Workspace; nurseHx: NurseHxDraft }) {
  const { id, consult, clinician, draft, sheets } = workspace;
  const { isNurseView, canDx, canRx, canAddAddendum } = clinician;
  const isOpen = !consult.isDone;
  const addAddendum = () => sheets.open('addendum');
  return (
    <Stack>
      {isOpen && clinician.canRecordVitals && (
        <Button label="Add vitals / rapid test" variant="outline" onPress={() => sheets.open('record')} />
      )}
      {isOpen && !isNurseView && canDx && (
        <Card gap="md">
          <CardHead
            title="Structured Patient History"
            caption="Update allergies, chronic conditions, medications & surgical history in EHR."
          />
          <Button label="Record Hx" variant="outline" size="sm" onPress={() => sheets.open('doctorHx')} />
        </Card>
      )}
      {isNurseView && <NurseCards workspace={workspace} nurseHx={nurseHx} />}
      {canDx && <DiagnosisCard workspace={workspace} />}
      {!isNurseView && (
        <NotesPanel
          consultationId={id}
          isCompleted={consult.isLocked}
          consultationType={consultationType(consult.raw)}
          storedNote={consult.note}
          draft={draft}
          onPersistDraft={workspace.notes.persistNote}
          onOpenAddendum={canAddAddendum ? addAddendum : undefined}
        />
      )}
      <ConsultAddendaTimeline
        consult={consult.raw}
        canAddAddendum={canAddAddendum && consult.isLocked}
        onAddAddendum={addAddendum}
      />
      {isOpen && !isNurseView && clinician.seesContext && (
        <Button label="📋 Visit Wrap-Up (Non-Blocking)" variant="secondary" onPress={() => sheets.open('wrapUp')} />
      )}
      {isOpen && !isNurseView && <Button label="Complete consultation" onPress={() => sheets.open('handoff')} />}
      {consult.isDone && <CompletedConsultActionsCard workspace={workspace} />}
      {isOpen && canRx && <ConsultTranscriptionSection workspace={workspace} />}
    </Stack>
  );
}
