import { useState } from 'react';

import { openConsult } from '@/components/queue/links';
import { consultationsApi } from '@/core/api/endpoints/consultations';
import { ehrApi } from '@/core/api/endpoints/healthRecords';
import { getErrorMessage } from '@/core/api/errors';
import { text } from '@/core/base/readers';
import { useLoadParts } from '@/core/data/useLoad';
import { dots, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { ErrorView } from '@/ui/ErrorView';
import { LoadingList } from '@/ui/LoadingList';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/Screen';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useRouteParams } from '@/ui/useRouteParams';

import { AdherenceHistoryCard } from '../cards/AdherenceHistoryCard';
import { PatientCard } from '../cards/PatientCard';
import { PendingRefillsCard } from '../cards/PendingRefillsCard';
import { usePatientCare } from '../cards/usePatientCare';
import { joinCharts, readEhrChart, readSummaryChart, type Chart } from './chart';
import { ChartTabs, type ChartTab } from './ChartTabs';
import { useChartImaging } from './useChartImaging';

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
  const sources = useLoadParts(
    patientId || null,
    {},
    {
      record: () => ehrApi.getPatientRecords(patientId).then(readEhrChart),
      summary: async () =>
        consultationId ? readSummaryChart(await consultationsApi.patientSummary(consultationId)) : null,
    },
  );
  const { record, summary, failed } = sources.data ?? {};
  const imaging = useChartImaging(patientId, consultationId, summary);
  const care = usePatientCare(patientId, 'focus', sources.reload);
  const reload = () => void Promise.all([sources.reload(), imaging.reload(), care.reload()]);

  const chart = joinCharts(record, summary ?? undefined);
  const name = chart.name ?? calledName ?? 'Patient';
  const isShown = !patientId || !!record || !!summary;
  const caption = dots(chart.age && `${chart.age} yrs`, titleCase(chart.gender), chart.phone) || 'Patient record';
  return (
    <Screen
      scroll
      title={name}
      subtitle="Unified Patient Clinical Chart"
      back="/(tabs)"
      refreshing={isShown && sources.isRefreshing}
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
              onOpenVisit={care.desk.actions.onOpenPriorVisit}
            />
          </Column>
        </Columns>
      ) : failed?.record && !sources.isRevalidating ? (
        <ErrorView message={getErrorMessage(failed.record, 'Could not load patient chart')} onRetry={reload} />
      ) : (
        <LoadingList count={5} />
      )}
      {care.desk.sheets}
    </Screen>
  );
}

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
