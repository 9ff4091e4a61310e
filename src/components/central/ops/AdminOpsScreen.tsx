import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { adminToolsApi } from '@/core/api/endpoints/platformAdmin';
import { useLoad } from '@/core/data/useLoad';
import type { ReadResult } from '@/core/data/useReading';
import { figureOf, rowsOf, wordOf } from '@/core/rules/answers';
import { timeAgo } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { ListState } from '@/ui/ListState';
import { FailedPart } from '@/ui/readNotices';
import { RecordState } from '@/ui/RecordState';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { failuresOf, loadJobs, opsHealthSourcesFor, type JobsStatus } from './jobs';

/** Background jobs that failed, and licences about to end. */
export function AdminOpsScreen() {
  const role = useAuthStore(({ user }) => user?.role);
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
      <RecordState of={jobs} skeletons={5} whenStale="nothing">
        {(status) => (
          <Columns>
            <Jobs status={status} />
            {credentials && (
              <Column>
                <Section title="Expiring credentials">
                  <Licences of={licences} />
                </Section>
              </Column>
            )}
          </Columns>
        )}
      </RecordState>
    </Screen>
  );
}

const Jobs = ({ status }: { status: JobsStatus }) => (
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
          <CardHead title={title} caption={timeAgo(ranAt) || 'unknown time'}>
            <StatusBadge label={hasFailed ? 'Failed' : 'OK'} tone={hasFailed ? 'danger' : 'success'} />
          </CardHead>
        </Card>
      ))}
    </Section>
  </Column>
);

interface ExpiringCredential {
  name: string;
  caption: string;
  isExpired: boolean;
  daysLeft?: number;
}

const loadLicences = async (): Promise<ExpiringCredential[]> =>
  rowsOf(await adminToolsApi.expiringCredentials(90), (licence) => ({
    name: wordOf(licence.name, licence.email, 'Staff'),
    caption: dots(titleCase(licence.role), wordOf(licence.licenseNumber)),
    isExpired: Boolean(licence.isExpired),
    daysLeft: figureOf(licence.daysUntilExpiry),
  }));

function Licences({ of: read }: { of: ReadResult<ExpiringCredential[]> }) {
  const licences = read.data ?? [];
  const expired = licences.filter(({ isExpired }) => isExpired).length;
  if (read.error && !read.loading) {
    const note = `${read.error.message} This list may not be empty.`;
    return <FailedPart title="Could not load expiring licences" note={note} onRetry={read.refresh} />;
  }
  return (
    <ListState
      of={read}
      isEmpty={!licences.length}
      skeletons={2}
      empty={{
        emoji: '🎫',
        title: 'No licences expiring soon',
        description: 'Staff licences due within 90 days appear here.',
      }}
    >
      <Caption text={expired > 0 && `${expired} already expired`} tone="danger" />
      {licences.map(({ name, caption, isExpired, daysLeft }, place) => (
        <Card key={place}>
          <CardHead title={name} caption={caption}>
            <StatusBadge
              label={isExpired ? 'Expired' : `${daysLeft ?? '—'}d left`}
              tone={isExpired ? 'danger' : 'warning'}
            />
          </CardHead>
        </Card>
      ))}
    </ListState>
  );
}
