import { loadDoctorEarnings, type DoctorEarnings } from '@/components/queue/earnings';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { doctorApi } from '@/core/api/endpoints/doctors';
import { usePoll } from '@/core/data/usePoll';
import { currency, percent } from '@/core/rules/money';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SimpleBarChart } from '@/ui/charts/SimpleBarChart';
import { Column, Columns } from '@/ui/Columns';
import { Divider } from '@/ui/Divider';
import { EmptyState } from '@/ui/EmptyState';
import { Facts } from '@/ui/Facts';
import { ErrorView } from '@/ui/lists/ErrorView';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { StaleBadge } from '@/ui/StaleBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { readAnalytics, type DoctorAnalytics } from './analytics';

const POLL = { interval: 120_000 };

/** A doctor's figures of the last 30 days, and what they earned. */
export function PerformanceScreen() {
  const analytics = usePoll(() => doctorApi.analytics().then(readAnalytics), POLL);
  const earnings = usePoll(loadDoctorEarnings, POLL);
  const refresh = () => void Promise.all([analytics.refresh(), earnings.refresh()]);

  if (analytics.error && !analytics.data && !analytics.loading) {
    return (
      <Screen title="Performance" headerRight={<HeaderActions />}>
        <ErrorView message={analytics.error.message} onRetry={() => void analytics.refresh()} />
      </Screen>
    );
  }
  return (
    <Screen
      scroll
      gap="lg"
      title="Performance"
      subtitle="Your last 30 days"
      headerRight={<HeaderActions />}
      refreshing={analytics.isRefreshing || earnings.isRefreshing}
      onRefresh={refresh}
    >
      {analytics.stale && <StaleBadge lastUpdatedAt={analytics.updatedAt} stale />}
      {analytics.data && hasFigures(analytics.data, earnings.data) ? (
        <Figures analytics={analytics.data} earnings={earnings.data} hasFailed={!!earnings.error} />
      ) : !analytics.data || earnings.loading ? (
        <LoadingList count={3} />
      ) : (
        <EmptyState
          emoji="📈"
          title="No performance history yet"
          description="Metrics appear after completed consultations and settled earnings. Pull to refresh after your first completed visit."
          actionLabel="Refresh"
          onAction={refresh}
        />
      )}
    </Screen>
  );
}

const hasFigures = ({ figures, bars }: DoctorAnalytics, earnings?: DoctorEarnings): boolean =>
  bars.length > 0 ||
  [...Object.values(figures), earnings?.total, earnings?.pending].some((figure) => typeof figure === 'number');

const minutes = (count: number | null) => (count === null ? null : `${Math.round(count)}m`);

interface FiguresProps {
  analytics: DoctorAnalytics;
  earnings?: DoctorEarnings;
  /** The earnings could not be read. */
  hasFailed: boolean;
}

function Figures({ analytics, earnings, hasFailed }: FiguresProps) {
  const { figures, measured, bars } = analytics;
  const { rating, noShowRate } = figures;
  return (
    <>
      {!earnings && hasFailed && (
        <Notice
          tone="warning"
          text="Earnings unavailable"
          note="Clinical performance is shown, but earnings could not be loaded."
        />
      )}
      <Tiles
        tiles={[
          { label: 'Consultations', value: figures.consultations, tone: 'primary' },
          { label: 'Completion', value: percent(figures.completionRate), tone: 'secondary' },
          { label: 'Avg response', value: minutes(figures.responseMinutes), hint: 'time to claim', tone: 'accent' },
          {
            label: 'Avg consult time',
            value: minutes(figures.consultMinutes),
            hint: measured === null ? 'consult length' : `over ${measured} completed`,
            tone: 'secondary',
          },
          {
            label: 'Rating',
            value: rating?.toFixed(1),
            hint: rating === null ? undefined : '★ average',
            tone: 'warning',
          },
          { label: 'SLA on-track', value: percent(figures.onTrackRate), tone: 'primary' },
          noShowRate !== null && { label: 'No-show', value: percent(noShowRate), tone: 'danger' },
        ]}
      />
      <Columns>
        {bars.length > 0 && (
          <Column>
            <Section title="Volume by type">
              <Card>
                <SimpleBarChart data={bars} />
              </Card>
            </Section>
          </Column>
        )}
        <Column>
          <Section title="Earnings">
            <Card gap="xs">
              <Caption text="Total earned" />
              <Text variant="display">{currency(earnings?.total, earnings?.currency)}</Text>
              {typeof earnings?.pending === 'number' && (
                <>
                  <Divider />
                  <Facts facts={[['Pending payout', currency(earnings.pending, earnings.currency)]]} />
                </>
              )}
            </Card>
          </Section>
        </Column>
      </Columns>
    </>
  );
}
