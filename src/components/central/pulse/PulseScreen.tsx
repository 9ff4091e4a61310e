import { router, type Href } from 'expo-router';

import { GradientMetric } from '@/components/shell/header/GradientMetric';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { telehealthQueueApi } from '@/core/api/endpoints/telehealthQueue';
import { useSlaBoard } from '@/core/data/slaBoard';
import { usePoll } from '@/core/data/usePoll';
import { useAuthStore } from '@/core/session/authStore';
import { Card } from '@/ui/Card';
import type { ChartPoint } from '@/ui/charts/chart';
import { SimpleBarChart } from '@/ui/charts/SimpleBarChart';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Enter } from '@/ui/Enter';
import { ErrorView } from '@/ui/lists/ErrorView';
import { ListRow } from '@/ui/lists/ListRow';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { failuresOf, loadJobs } from '../ops/jobs';
import { DoctorCoverage } from './DoctorCoverage';
import {
  loadAttentionCount,
  readCoverage,
  readModuleUsage,
  readPlatformAnalytics,
  type PlatformAnalytics,
} from './pulse';

const PULSE_ADMIN_TOOLS: [route: Href, title: string, subtitle: string, icon: string, isClinical?: true][] = [
  ['/admin/attention', 'Needs attention', 'Review stuck & unpaid consults', '🚑', true],
  ['/admin/users', 'User lookup', 'Suspend, force-logout, reset password', '🛟'],
  ['/admin/follow-ups', 'Follow-up queue', 'Confirm or dismiss follow-ups & referrals', '📅'],
  ['/admin/broadcast', 'Broadcast', 'Send an announcement', '📣'],
  ['/admin/ops', 'Ops health', 'Jobs & expiring credentials', '🩹', true],
];

/** The platform's administrators' first screen: cover, what needs them now, the figures and their tools. */
export function PulseScreen() {
  const isCmo = useAuthStore(({ user }) => user?.role === 'cmo');
  const analytics = usePoll(() => adminApi.platformAnalytics().then(readPlatformAnalytics), { interval: 120_000 });
  const modules = usePoll(() => adminApi.moduleAnalytics().then(readModuleUsage), { interval: 120_000 });
  const coverage = usePoll(() => telehealthQueueApi.getCoverageStatus().then(readCoverage), { interval: 30_000 });
  const consults = usePoll(loadAttentionCount, { interval: 60_000 });
  const jobs = usePoll(() => loadJobs('admin_ops').then(failuresOf), { interval: 120_000 });
  const sla = useSlaBoard(undefined, { interval: 60_000 });
  const refreshFigures = () => Promise.all([analytics.refresh(), modules.refresh()]);

  return (
    <Screen
      scroll
      refreshing={analytics.isRefreshing || coverage.isRefreshing}
      onRefresh={() => Promise.all([refreshFigures(), coverage.refresh()])}
    >
      <WorkHeader
        context="Platform pulse"
        live={!!(analytics.data ?? coverage.data) && !analytics.stale && !coverage.stale}
        liveLabel="live ops"
      />
      <Columns>
        <Column>
          <DoctorCoverage of={coverage} />
          <Section title="Needs attention now">
            <Tiles
              tiles={[
                {
                  label: 'Consults',
                  value: consults.data,
                  hint: 'need action',
                  alarm: 'danger',
                  onPress: () => router.push('/admin/attention'),
                },
                { label: 'SLA breaches', value: sla.data?.breached, alarm: 'warning' },
                {
                  label: 'Job fails',
                  value: jobs.data,
                  alarm: 'danger',
                  onPress: () => router.push('/admin/ops'),
                },
              ]}
            />
          </Section>
        </Column>
        <Column>
          {analytics.stale && <StaleBadge lastUpdatedAt={analytics.updatedAt} stale />}
          {analytics.data ? (
            <Analytics figures={analytics.data} bars={modules.data ?? []} onRefresh={refreshFigures} />
          ) : analytics.error && !analytics.loading ? (
            <ErrorView message={analytics.error.message} onRetry={analytics.refresh} />
          ) : (
            <LoadingList count={3} />
          )}
          <Section title={isCmo ? 'Clinical governance tools' : 'Admin tools'}>
            <Card rows>
              {PULSE_ADMIN_TOOLS.map(
                ([route, title, subtitle, icon, isClinical]) =>
                  (isClinical || !isCmo) && (
                    <ListRow
                      key={title}
                      title={title}
                      subtitle={subtitle}
                      left={<Text variant="title">{icon}</Text>}
                      showChevron
                      onPress={() => router.push(route)}
                    />
                  ),
              )}
            </Card>
          </Section>
        </Column>
      </Columns>
    </Screen>
  );
}

interface AnalyticsProps {
  figures: PlatformAnalytics;
  bars: ChartPoint[];
  onRefresh: () => void;
}

function Analytics({ figures, bars, onRefresh }: AnalyticsProps) {
  if (!bars.length && Object.values(figures).every((figure) => figure === null)) {
    return (
      <EmptyState
        fill={false}
        emoji="◑"
        title="No platform metrics available"
        description="Operational tools remain available below. Refresh to load the latest analytics snapshot."
        actionLabel="Refresh metrics"
        onAction={onRefresh}
      />
    );
  }
  return (
    <Stack>
      <Enter index={0}>
        <Row equal gap="md">
          <GradientMetric label="Users" value={figures.users ?? '—'} grad="emerald" />
          <GradientMetric label="Facilities" value={figures.facilities ?? '—'} grad="steel" />
        </Row>
      </Enter>
      <Enter index={1}>
        <Tiles
          tiles={[
            { label: 'Consultations', value: figures.consultations, tone: 'accent' },
            { label: 'Active', value: figures.active, hint: figures.active === null ? undefined : 'today' },
          ]}
        />
      </Enter>
      {bars.length > 0 && (
        <Enter index={2}>
          <Section title="Module usage">
            <Card>
              <SimpleBarChart data={bars} />
            </Card>
          </Section>
        </Enter>
      )}
    </Stack>
  );
}
