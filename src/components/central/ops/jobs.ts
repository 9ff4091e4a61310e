/** The platform's scheduled background work. */
import { itAdminApi } from '@/core/api/endpoints/backOffice';
import { adminOpsApi } from '@/core/api/endpoints/platformAdmin';
import { fieldsOf, listOf, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, textsOf, timeOf, wordOf } from '@/core/rules/answers';
import { labelOf, titleCase } from '@/core/rules/words';

export interface JobRun {
  job: string;
  /** Whichever name the run goes by. */
  title: string;
  ranAt?: number;
  finishedAt?: number;
  hasFailed: boolean;
  errors: number;
  processed?: number;
  durationMs?: number;
  trigger: string;
}

export interface JobsStatus {
  runners: number;
  /** Of those that have one, sorted. */
  names: string[];
  recentRuns: JobRun[];
}

export const isFailedJobRun = ({ ok, success, error, status }: Loose): boolean =>
  ok === false || success === false || Boolean(error) || /^(failed|error|errored)$/i.test(wordOf(status));

export function readJobsStatus(answer: unknown): JobsStatus {
  const { jobs, recentRuns } = fieldsOf(answer);
  return {
    runners: listOf(jobs).length,
    names: textsOf(jobs)
      .filter(Boolean)
      .sort((one, other) => one.localeCompare(other)),
    recentRuns: rowsOf(recentRuns, (run) => ({
      job: wordOf(run.job),
      title: titleCase(wordOf(run.job, run.name, run.runner, 'job')),
      ranAt: timeOf(run.ranAt),
      finishedAt: timeOf(run.finishedAt),
      hasFailed: isFailedJobRun(run),
      errors: figureOf(run.errors) ?? 0,
      processed: figureOf(run.processed),
      durationMs: figureOf(run.durationMs),
      trigger: wordOf(run.trigger),
    })),
  };
}

export const failuresOf = ({ recentRuns }: JobsStatus): number => recentRuns.filter((run) => run.hasFailed).length;

export interface OpsHealthSources {
  jobs?: 'it' | 'admin_ops';
  credentials: boolean;
}

const SOURCES: Record<string, OpsHealthSources> = {
  it_admin: { jobs: 'it', credentials: false },
  admin: { jobs: 'admin_ops', credentials: true },
  super_admin: { jobs: 'admin_ops', credentials: true },
  support: { jobs: 'admin_ops', credentials: false },
  cs_admin: { jobs: 'admin_ops', credentials: false },
};

export const opsHealthSourcesFor = (role?: string): OpsHealthSources => labelOf(SOURCES, role, { credentials: false });

export async function loadJobs(source: OpsHealthSources['jobs']): Promise<JobsStatus> {
  if (!source) throw new Error('System health is not available for your role.');
  return readJobsStatus(await (source === 'it' ? itAdminApi.jobs() : adminOpsApi.jobsStatus()));
}
