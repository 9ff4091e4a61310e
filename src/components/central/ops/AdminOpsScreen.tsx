import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useLoad } from '@/core/data/useLoad';
import { timeAgo } from '@/core/rules/time';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { RecordState } from '@/ui/lists/RecordState';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';
import { useNow } from '@/ui/useNow';

import { ExpiringLicences } from './ExpiringLicences';
import { failuresOf, loadJobs, opsHealthSourcesFor, type JobsStatus } from './jobs';
import { loadLicences } from './licences';

/** Background jobs that failed, and licences about to end. */
export function AdminOpsScreen() {
  const role = useAuthStore(({ user }) => user?.role);
  const now = useNow(60_000);
  const { jobs: source, credentials } = opsHealthSourcesFor(role);
  const jobs = useLoad(`jobs ${source}`, () => loadJobs(source), { fail: 'Could not load system health.' });
  const licences = useLoad(credentials ? 'licences' : null, loadLicences, {
    fail: 'Could not load expiring licences.',
  });
  return (
    <Screen
      scroll
      title="Ops health"
      subtitle={credentials ? 'Jobs & credentials' : 'Scheduled jobs'}
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
      refreshing={jobs.isRefreshing}
      onRefresh={() => Promise.all([jobs.refresh(), licences.refresh()])}
    >
      <RecordState of={jobs} skeletons={5}>
        {(status) => (
          <Columns>
            <Jobs status={status} now={now} />
            {credentials && (
              <Column>
                <Section title="Expiring credentials">
                  <ExpiringLicences of={licences} />
                </Section>
              </Column>
            )}
          </Columns>
        )}
      </RecordState>
    </Screen>
  );
}

const Jobs = ({ status, now }: { status: JobsStatus; now: number }) => (
  <Column>
    <Tiles
      tiles={[
        { label: 'Job runners', value: status.runners },
        { label: 'Recent failures', value: failuresOf(status), alarm: 'danger' },
      ]}
    />
    <Section title="Recent job runs">
      {!status.recentRuns.length && (
        <Card>
          <Text muted>No run history recorded yet. Jobs run on a schedule; results appear here once persisted.</Text>
        </Card>
      )}
      {status.recentRuns.map(({ title, ranAt, hasFailed }, place) => (
        <Card key={place}>
          <CardHead title={title} caption={timeAgo(ranAt, now) || 'unknown time'}>
            <StatusBadge label={hasFailed ? 'Failed' : 'OK'} tone={hasFailed ? 'danger' : 'success'} />
          </CardHead>
        </Card>
      ))}
    </Section>
  </Column>
);
