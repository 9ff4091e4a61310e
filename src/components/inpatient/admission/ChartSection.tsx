import type { ReactNode } from 'react';

import { EmptyState, type EmptyStateProps } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/ErrorView';

import type { Chart } from './useChart';

interface ChartSectionProps {
  chart: Chart;
  of: keyof Chart['sectionErrors'];
  empty: EmptyStateProps;
  children: ReactNode;
}

/** One of the chart's lists. Its failure takes its place: an old list of doses must not pass for the current one. */
export function ChartSection({ chart, of, empty, children }: ChartSectionProps) {
  const error = chart.sectionErrors[of];
  if (error) return <ErrorView message={error} onRetry={chart.reload} />;
  return chart[of].length ? children : <EmptyState {...empty} fill={false} />;
}
