import { useState } from 'react';

import { useRefillDesk } from '@/components/queue/refills/useRefillDesk';
import { PatientCard } from '@/components/records/cards/PatientCard';
import { scopeBadge } from '@/components/shell/access/usePracticeAccess';
import { text } from '@/core/base/readers';
import { plural } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Divider } from '@/ui/Divider';
import { Facts } from '@/ui/Facts';
import { Freshness } from '@/ui/Freshness';
import { Kept } from '@/ui/Kept';
import { RecordState } from '@/ui/lists/RecordState';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';

import { WithPractice } from '../WithPractice';
import type { FolderScope, PracticeFolder } from './folder';
import { FolderActions } from './FolderActions';
import { MedsTab, VisitsTab } from './RecordTabs';
import { RemoveFromPanel } from './RemoveFromPanel';
import { ResultsTab } from './ResultsTab';
import { TimelineTab } from './TimelineTab';
import { useFolder, type FolderReads } from './useFolder';

/** One patient of the practice: all that it may see of them, and all that it can do without a consultation. */
export function PracticePatientFolder() {
  const patientId = text(useRouteParams().patientId) ?? '';
  return (
    <WithPractice
      title="Patient"
      isShut={!patientId}
      closed={{ emoji: '🗂', title: 'Folder unavailable', description: 'Open this patient from your panel.' }}
    >
      {({ practiceId }) => <Folder key={patientId} scope={{ practiceId, patientId }} />}
    </WithPractice>
  );
}

function Folder({ scope }: { scope: FolderScope }) {
  const reads = useFolder(scope);
  // Of a patient who is gone, what is still held may no longer be read, let alone prescribed to.
  const { folder, isGone, refreshAll } = reads;
  const { name = 'Patient', mrn } = (!isGone && folder.data?.patient) || {};
  return (
    <Screen
      scroll
      gap="md"
      title={name}
      subtitle={mrn && `MRN ${mrn}`}
      back="/(tabs)"
      refreshing={folder.isRefreshing}
      onRefresh={() => void refreshAll()}
    >
      <Freshness of={folder} offline="You're offline — showing this folder as last synced" />
      <RecordState
        of={folder}
        skeletons={5}
        whenStale={isGone ? 'replace' : 'nothing'}
        // A 404 says why, such as that the patient has left the panel: it is told like any other failure.
        missing={folder.error ? undefined : NO_FOLDER}
      >
        {(held) => (
          <Subject name={held.patient.name} inSheets>
            <Contents scope={scope} folder={held} reads={reads} />
          </Subject>
        )}
      </RecordState>
    </Screen>
  );
}

const NO_FOLDER = { emoji: '🗂', title: 'Nothing to show', description: 'This folder could not be loaded.' };

type Tab = 'timeline' | 'visits' | 'meds' | 'results';

function Contents({ scope, folder, reads }: { scope: FolderScope; folder: PracticeFolder; reads: FolderReads }) {
  const { results, refreshAll } = reads;
  const [tab, setTab] = useState<Tab>('timeline');
  const { actions, sheets } = useRefillDesk({ onAnswered: refreshAll, onAddendumSaved: refreshAll });
  const outstanding = results.data?.length ?? 0;
  return (
    <>
      <Columns>
        <Column>
          <RecordAccess scope={folder.scope} />
          <Identity folder={folder} />
          {outstanding > 0 && (
            <Card tone="warning" tinted onPress={() => setTab('results')}>
              <Text variant="label" tone="warning">
                {plural(outstanding, 'result')} waiting for your sign-off
              </Text>
              <Text variant="caption">Tap to review them.</Text>
            </Card>
          )}
          <FolderActions scope={scope} patient={folder.patient} refresh={refreshAll} />
        </Column>
        <Column>
          <Stack>
            <SegmentedTabs
              options={[
                { value: 'timeline', label: 'Timeline', badge: folder.timeline.length },
                { value: 'visits', label: 'Visits', badge: folder.consults.length },
                { value: 'meds', label: 'Rx', badge: folder.prescriptions.length },
                { value: 'results', label: 'Results', badge: outstanding },
              ]}
              value={tab}
              onChange={setTab}
            />
            <Kept shown={tab === 'timeline'}>
              <TimelineTab scope={scope} folder={folder} refresh={refreshAll} onOpenVisit={actions.onOpenPriorVisit} />
            </Kept>
            {tab === 'visits' && <VisitsTab folder={folder} />}
            {tab === 'meds' && <MedsTab folder={folder} reads={reads} actions={actions} />}
            {tab === 'results' && <ResultsTab scope={scope} results={results} refresh={refreshAll} />}
          </Stack>
        </Column>
      </Columns>
      <Divider />
      <RemoveFromPanel scope={scope} name={folder.patient.name} refresh={refreshAll} />
      {sheets}
    </>
  );
}

function RecordAccess({ scope: { recordScope, badge, walled } }: Pick<PracticeFolder, 'scope'>) {
  const { label, tone } = scopeBadge(recordScope);
  return (
    <Card tone={tone} tinted gap="xs">
      <Caption text="RECORD ACCESS" tone={tone} />
      <Text strong>{badge ?? label}</Text>
      <Text variant="caption">
        {walled
          ? 'You are seeing the records created in your practice, plus this patient’s basic details. Other facilities’ records are not included.'
          : 'This patient chose to share their whole Quenmara record with you, including records created by other facilities.'}
      </Text>
    </Card>
  );
}

const Identity = ({ folder: { patient, membership } }: { folder: PracticeFolder }) => (
  <PatientCard name={patient.name} caption={patient.demographics} status={membership.status}>
    <Divider />
    <Facts
      facts={[
        ['Phone', patient.phone],
        ['Date of birth', patient.dateOfBirth],
        ['NIN (last 4)', patient.nin],
        ['Email', patient.email],
        ['On your panel since', membership.since],
      ]}
    />
  </PatientCard>
);
