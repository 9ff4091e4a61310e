import { openPrescription } from '@/components/queue/links';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { EmptyState } from '@/ui/EmptyState';
import { LoadingList } from '@/ui/lists/LoadingList';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';

import { RadiologyReportCard } from '../cards/RadiologyReportCard';
import { RecordCard, RecordCards, RecordRows } from '../cards/RecordLines';
import type { Chart, ImagingOrderLine } from './chart';
import type { ChartImaging } from './useChartImaging';

const TABS = [
  ['visits', 'Visits', '🩺', 'No visits recorded', 'Prior consultations will appear here when accessible.'],
  ['meds', 'Meds', '💊', 'No prescriptions', 'Prescriptions for this patient appear here.'],
  ['labs', 'Labs', '🧪', 'No lab results', 'Released laboratory results appear here.'],
  ['imaging', 'Imaging', '🩻', 'No imaging records', 'Radiology orders and finalized reports appear here.'],
  ['vitals', 'Vitals', '❤️', 'No vitals recorded', 'Patient vital signs appear here.'],
] as const;

export type ChartTab = (typeof TABS)[number][0];

interface ChartTabsProps {
  chart: Chart;
  imaging: ChartImaging;
  tab: ChartTab;
  onTab: (tab: ChartTab) => void;
  onOpenVisit: (consultationId: string) => void;
  /** Until all sources of a tab are read, that it lists nothing says nothing. */
  stateOf: (tab: ChartTab) => 'loading' | 'failed' | 'read';
  onRetry: () => void;
}

export function ChartTabs(props: ChartTabsProps) {
  const { chart, imaging, tab, onTab, stateOf, onRetry } = props;
  const countOf = (one: ChartTab) =>
    one === 'imaging' ? imaging.reports.length + imaging.orders.length : chart[one].length;
  const [, label, emoji, title, description] = TABS.find(([value]) => value === tab) ?? TABS[0];
  return (
    <Stack>
      <SegmentedTabs
        options={TABS.map(([value, label]) => ({ value, label, badge: countOf(value) }))}
        value={tab}
        onChange={onTab}
      />
      {countOf(tab) ? (
        <Entries {...props} />
      ) : stateOf(tab) === 'loading' ? (
        <LoadingList count={2} />
      ) : stateOf(tab) === 'failed' ? (
        <EmptyState
          variant="error"
          title={`${label} could not be read`}
          actionLabel="Try again"
          onAction={onRetry}
          fill={false}
        />
      ) : (
        <EmptyState emoji={emoji} title={title} description={description} fill={false} />
      )}
    </Stack>
  );
}

function Entries({ chart, imaging, tab, onOpenVisit }: ChartTabsProps) {
  if (tab === 'visits') {
    return (
      <Card rows>
        <RecordRows lines={chart.visits} onOpen={onOpenVisit} />
      </Card>
    );
  }
  if (tab === 'imaging') {
    return (
      <>
        {imaging.reports.map((report, place) => (
          <RadiologyReportCard key={place} report={report} orders={imaging.orders} variant="chart" />
        ))}
        {imaging.orders.map((order, place) => (
          <ImagingOrderCard key={place} order={order} imaging={imaging} />
        ))}
      </>
    );
  }
  // Of these, only a prescription has an id, and a screen to go with it.
  return <RecordCards lines={chart[tab]} onOpen={openPrescription} />;
}

function ImagingOrderCard({ order, imaging }: { order: ImagingOrderLine; imaging: ChartImaging }) {
  const { resultId = '' } = order;
  const isLoading = imaging.isInspecting(resultId);
  return (
    <RecordCard line={order}>
      {!!resultId && !imaging.reports.some(({ id }) => id === resultId) && (
        <Button
          label={isLoading ? 'Loading report…' : 'Inspect Report & Images'}
          variant="outline"
          size="sm"
          disabled={isLoading}
          onPress={() => imaging.inspect(resultId)}
        />
      )}
    </RecordCard>
  );
}
