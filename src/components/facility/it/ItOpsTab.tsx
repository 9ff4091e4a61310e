import { useState } from 'react';

import { loadJobs, type JobRun, type JobsStatus } from '@/components/central/ops/jobs';
import { usePoll } from '@/core/data/usePoll';
import { formatDateTime } from '@/core/rules/time';
import { plural } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import type { StatusTone } from '@/ui/theme';

import { BackOffice } from '../BackOffice';
import { jobTitle, latestRunByJob, loadIntegrations, runFacts, runTime, type IntegrationStatus } from './systems';

const EMPTY = {
  integrations: {
    emoji: '🔌',
    title: 'No integrations reported',
    description: 'Payment, messaging, AI, email and scheduler configuration status appears here.',
  },
  jobs: {
    emoji: '⏱',
    title: 'No jobs registered',
    description: 'Scheduled background jobs and their most recent runs appear here.',
  },
};

export function ItOpsTab() {
  const [view, setView] = useState<keyof typeof EMPTY>('integrations');
  const integrations = usePoll(loadIntegrations, { interval: 60_000 });
  const jobs = usePoll(() => loadJobs('it'), { interval: 60_000 });
  const shown = { integrations, jobs }[view];
  const configured = integrations.data?.filter(({ isConfigured }) => isConfigured).length;
  const missing = integrations.data?.filter(({ isConfigured }) => !isConfigured).length;
  const withErrors = jobs.data?.recentRuns.filter(isBad).length;

  return (
    <BackOffice
      context="Systems"
      liveLabel="platform posture"
      main={integrations}
      stats={{ Configured: configured, 'Not configured': missing }}
      figures={[integrations, jobs]}
      tiles={[
        { label: 'Not configured', value: missing, alarm: 'warning' },
        { label: 'Jobs registered', value: jobs.data?.names.length, alarm: 'primary' },
        { label: 'Runs with errors', value: withErrors, alarm: 'danger' },
      ]}
      parts={{
        options: [
          { value: 'integrations', label: 'Integrations', badge: missing },
          { value: 'jobs', label: 'Jobs', badge: withErrors },
        ],
        value: view,
        onChange: setView,
      }}
      open={{
        of: shown,
        isEmpty: !(view === 'jobs' ? jobs.data?.names : integrations.data)?.length,
        empty: EMPTY[view],
      }}
      onTheWeb="Locking or unlocking an account, terminating a user's sessions, resetting someone's MFA, revoking API keys, the platform audit log with its security insights, hardware inventory and the security summary are handled on the web dashboard."
    >
      {view === 'jobs' ? (
        jobs.data && <JobCards status={jobs.data} />
      ) : (
        <IntegrationCards integrations={integrations.data ?? []} />
      )}
    </BackOffice>
  );
}

const IntegrationCards = ({ integrations }: { integrations: IntegrationStatus[] }) => (
  <>
    <Row equal={340} gap="md">
      {integrations.map(({ name, type, isConfigured, detail }, place) => (
        <Card key={place} gap="xs">
          <CardHead title={name} caption={type}>
            <StatusBadge
              label={isConfigured ? 'Configured' : 'Not configured'}
              tone={isConfigured ? 'success' : 'warning'}
            />
          </CardHead>
          <Caption text={detail} />
        </Card>
      ))}
    </Row>
    <Caption text="Reported from the deployed environment's configuration presence. No live call is made to any provider, and no credential is included." />
  </>
);

function JobCards({ status: { names, recentRuns } }: { status: JobsStatus }) {
  const latest = latestRunByJob(recentRuns);
  return (
    <>
      <Row equal={340} gap="md">
        {names.map((name) => {
          const run = latest.get(name);
          return (
            <Card key={name}>
              <CardHead
                title={jobTitle(name)}
                caption={run ? [lastRunText(run), runFacts(run)] : 'No recent run recorded'}
              >
                <StatusBadge {...badgeOf(run)} />
              </CardHead>
            </Card>
          );
        })}
      </Row>
      <Caption text="The server returns the five most recent run records across all jobs, so a job without one here has an unknown last run rather than a missing one. Full run history is on the web dashboard." />
    </>
  );
}

const lastRunText = (run: JobRun) => `Last run ${formatDateTime(runTime(run)) || 'time not recorded'}`;

function badgeOf(run?: JobRun): { label: string; tone: StatusTone } {
  if (!run) return { label: 'Registered', tone: 'neutral' };
  if (!isBad(run)) return { label: 'Completed', tone: 'success' };
  return { label: run.errors > 0 ? plural(run.errors, 'error') : 'Failed', tone: 'danger' };
}

const isBad = ({ hasFailed, errors }: JobRun) => hasFailed || errors > 0;
