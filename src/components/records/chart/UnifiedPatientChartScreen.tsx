import { useState } from 'react';

import { openConsult } from '@/components/queue/links';
import { text } from '@/core/base/readers';
import type { ReadResult } from '@/core/data/useReading';
import { dots, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { ErrorView } from '@/ui/lists/ErrorView';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';

import { AdherenceHistoryCard } from '../cards/AdherenceHistoryCard';
import { PatientCard } from '../cards/PatientCard';
import { PendingRefillsCard } from '../cards/PendingRefillsCard';
import { usePatientCare } from '../cards/usePatientCare';
import type { Chart } from './chart';
import { ChartTabs, type ChartTab } from './ChartTabs';
import { useChartImaging } from './useChartImaging';
import { useChartSources } from './useChartSources';

/** One patient across facilities. Only the chosen tab is carried over from one patient to the next. */
export function UnifiedPatientChartScreen() {
  const params = useRouteParams();
  const [patientId = '', consultationId, name] = [params.id, params.consultationId, params.name].map((one) =>
    text(one),
  );
  const [tab, setTab] = useState<ChartTab>('visits');
  return (
    <PatientChart
      key={`${patientId} ${consultationId}`}
      patientId={patientId}
      consultationId={consultationId}
      calledName={name}
      tab={tab}
      onTab={setTab}
    />
  );
}

interface PatientChartProps {
  patientId: string;
  consultationId?: string;
  /** Stands in until the records name the patient. */
  calledName?: string;
  tab: ChartTab;
  onTab: (tab: ChartTab) => void;
}

function PatientChart({ patientId, consultationId, calledName, tab, onTab }: PatientChartProps) {
  const sources = useChartSources(patientId, consultationId);
  const { chart, summary, isShown, failed } = sources;
  const imaging = useChartImaging(patientId, consultationId, summary);
  const care = usePatientCare(patientId, 'focus', () => void sources.reload());
  const reload = () => void Promise.all([sources.reload(), imaging.reload(), care.reload()]);

  const name = chart.name ?? calledName ?? 'Patient';
  const stateOf = (one: ChartTab) => {
    const { isLoading, hasFailed } = one === 'imaging' ? imaging : sources;
    return isLoading ? 'loading' : hasFailed ? 'failed' : 'read';
  };
  const caption = dots(chart.age, titleCase(chart.gender), chart.phone) || 'Patient record';
  return (
    <Screen
      scroll
      title={name}
      subtitle="Unified Patient Clinical Chart"
      back="/(tabs)"
      refreshing={sources.isRefreshing}
      onRefresh={reload}
    >
      {isShown ? (
        <Columns>
          <Column>
            <PatientCard name={name} caption={caption} bloodType={chart.bloodType}>
              {!!consultationId && (
                <Button
                  label="Open Active Consultation Brief"
                  variant="outline"
                  size="sm"
                  onPress={() => openConsult(consultationId)}
                />
              )}
            </PatientCard>
            {sources.isLoading && <Caption role="status" text="More of this chart is on its way…" />}
            {failed && !sources.isLoading && <Incomplete source={failed} onRetry={reload} />}
            {chart.isWalled && <Walled status={chart.consentStatus} />}
            <Cautions chart={chart} />
            {care.adherence && <AdherenceHistoryCard adherence={care.adherence} variant="chart" />}
            <PendingRefillsCard requests={care.refills} prescriptions={chart.meds} {...care.desk.actions} />
          </Column>
          <Column>
            <ChartTabs
              chart={chart}
              imaging={imaging}
              tab={tab}
              onTab={onTab}
              stateOf={stateOf}
              onRetry={reload}
              onOpenVisit={care.desk.actions.onOpenPriorVisit}
            />
          </Column>
        </Columns>
      ) : failed && !sources.isLoading ? (
        <ErrorView message={failed.error?.message} onRetry={reload} />
      ) : (
        <LoadingList count={5} />
      )}
      <Subject name={name}>{care.desk.sheets}</Subject>
    </Screen>
  );
}

/** What is on show lacks this source, or has it as it was. */
const Incomplete = ({ source, onRetry }: { source: ReadResult<unknown>; onRetry: () => void }) => (
  <Notice
    tone="warning"
    text={source.data ? 'This chart could not be refreshed.' : 'Part of this chart could not be loaded.'}
    note={source.data ? undefined : 'Allergies, medicines or results may be missing.'}
    button={{ label: 'Try again', onPress: onRetry, loading: source.isRefreshing }}
  >
    <StaleBadge lastUpdatedAt={source.updatedAt} stale />
  </Notice>
);

const Walled = ({ status }: { status?: string }) => (
  <Notice
    tone="warning"
    text="🔒 Restricted Record Access"
    note={`Full longitudinal records from other facilities are walled pending patient consent${status ? ` (consent status: ${titleCase(status)})` : ''}.`}
  />
);

const Cautions = ({ chart: { allergies, conditions } }: { chart: Chart }) =>
  allergies.length + conditions.length > 0 && (
    <Card tone={allergies.length ? 'danger' : undefined} gap="md">
      {allergies.length > 0 && (
        <Stack gap="xs">
          <Text variant="label" tone="danger" role="heading">
            🚩 Allergies
          </Text>
          <Text tone="danger">{allergies.join(', ')}</Text>
        </Stack>
      )}
      {conditions.length > 0 && (
        <Stack gap="xs">
          <Text variant="label" muted role="heading">
            Chronic Conditions
          </Text>
          <Text>{conditions.join(', ')}</Text>
        </Stack>
      )}
    </Card>
  );
