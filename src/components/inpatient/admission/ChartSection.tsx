import type { ReactNode } from 'react';

import { EmptyState, type EmptyStateProps } from '@/ui/EmptyState';
import { ErrorView } from '@/ui/lists/ErrorView';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';

import { permitted } from '../permitted';
import type { Chart } from './useChart';

interface ChartSectionProps {
  chart: Chart;
  of: 'vitals' | 'meds' | 'notes';
  empty: EmptyStateProps;
  children: ReactNode;
}

/** One of the chart's lists. In a dead spot it stays in sight, but never passes for the current one: a dose may be missing. */
export function ChartSection({ chart, of, empty, children }: ChartSectionProps) {
  const { error } = chart.reads[of];
  const list = permitted<readonly unknown[]>(chart.reads[of]);
  if (!list) return error ? <ErrorView message={error.message} onRetry={chart.reload} /> : <LoadingList count={2} />;
  return (
    <>
      {error && (
        <Notice
          tone="danger"
          text="This list could not be refreshed: what was recorded since may be missing."
          note={error.message}
          button={{ label: 'Try again', onPress: chart.reload }}
        />
      )}
      {list.length ? children : !error && <EmptyState {...empty} fill={false} />}
    </>
  );
}
