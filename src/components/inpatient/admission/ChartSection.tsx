import type { ReactNode } from 'react';

import { EmptyState, type EmptyStateProps } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/ErrorView';
import { LoadingList } from '@/ui/LoadingList';

import type { Chart } from './useChart';

interface ChartSectionProps {
  chart: Chart;
  of: 'vitals' | 'meds' | 'notes';
  empty: EmptyStateProps;
  children: ReactNode;
}

/** One of the chart's lists. Its failure takes its place: an old list of doses must not pass for the current one. */
export function ChartSection({ chart, of, empty, children }: ChartSectionProps) {
  const { error, loading } = chart.reads[of];
  if (error) return <ErrorView message={error.message} onRetry={chart.reload} />;
  if (loading) return <LoadingList count={2} />;
  return chart[of].length ? children : <EmptyState {...empty} fill={false} />;
}
