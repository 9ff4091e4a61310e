/** What is set up in the deployed environment, and what runs there by itself. */
import type { JobRun } from '@/components/central/ops/jobs';
import { itAdminApi } from '@/core/api/endpoints/backOffice';
import { text } from '@/core/base/readers';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { dots, titleCase } from '@/core/rules/words';

/** Nothing that is long, or that holds what could be a key. */
export function safeIntegrationDetail(detail: unknown): string {
  const note = text(detail)?.trim() ?? '';
  return note.length > 200 || /[\w+/=-]{28}/.test(note) ? '' : note;
}

export type IntegrationStatus = Awaited<ReturnType<typeof loadIntegrations>>[number];

export const loadIntegrations = async () =>
  rowsOf(await itAdminApi.integrations(), ({ name, type, configured, detail }) => ({
    name: wordOf(name, 'Integration'),
    type: titleCase(type),
    isConfigured: configured === true,
    detail: safeIntegrationDetail(detail),
  }));

export const runTime = ({ ranAt, finishedAt }: JobRun): number => ranAt ?? finishedAt ?? 0;

/** Of two runs at the same time, the one listed first. */
export function latestRunByJob(runs: JobRun[]): Map<string, JobRun> {
  const latest = new Map<string, JobRun>();
  for (const run of runs) {
    const known = latest.get(run.job);
    if (!known || runTime(run) > runTime(known)) latest.set(run.job, run);
  }
  return latest;
}

export const jobTitle = (name: string): string => titleCase(name.replace(/([a-z\d])([A-Z])/g, '$1 $2'));

export const runFacts = ({ processed, durationMs, trigger }: JobRun): string =>
  dots(
    processed !== undefined && `${processed} processed`,
    durationMs !== undefined && `${Math.round(durationMs / 100) / 10}s`,
    titleCase(trigger),
  );
