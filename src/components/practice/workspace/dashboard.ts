/*
 * Turns the server's dashboard answer into the values that the workspace shows, already formatted
 * where they are text. A request that fails rejects here and is left to the caller's query.
 */
import { readPracticeProfile } from '@/components/shell/access/practiceMe';
import { practiceApi } from '@/core/api/endpoints/practice';
import { fieldsOf, isRecord, text } from '@/core/base/readers';
import { countOf, recordsOf } from '@/core/rules/answers';
import { currency } from '@/core/rules/money';
import { formatDateTime } from '@/core/rules/time';
import { titleCase } from '@/core/rules/words';

/**
 * Taken from what loadDashboard returns, so the type follows when a field there changes.
 */
export type PracticeDashboard = Awaited<ReturnType<typeof loadDashboard>>;

/**
 * A panelCount of 500 with the capped flag reads "500+". A consultation with no scheduled time
 * shows when it was created, or a dash if that is missing too.
 */
export async function loadDashboard(practiceId: string) {
  const dashboard = fieldsOf(await practiceApi.dashboard(practiceId));
  const wallet = fieldsOf(dashboard.wallet);
  return {
    practice: isRecord(dashboard.practice) ? readPracticeProfile(dashboard.practice) : undefined,
    balance: currency(countOf(wallet.balance), text(wallet.currency)),
    // The server stops counting somewhere.
    patients: `${countOf(dashboard.panelCount)}${dashboard.panelCountCapped === true ? '+' : ''}`,
    upcoming: countOf(dashboard.upcomingConsultCount),
    results: countOf(dashboard.unacknowledgedResults),
    next: recordsOf(dashboard.upcomingConsults)
      .slice(0, 6)
      .map(({ consultationId, type, scheduledAt, createdAt, status }) => ({
        id: text(consultationId),
        title: titleCase(type) || 'Consultation',
        date: formatDateTime(scheduledAt) || formatDateTime(createdAt) || '—',
        status: text(status),
      })),
  };
}
