import { rpmApi } from '@/core/api/endpoints/rpm';
import { POLL_INTERVALS } from '@/core/api/settings';
import { listOf, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { firstStr, labelOf } from '@/core/rules/words';
import { scopeOf, useAuthStore } from '@/core/session/authStore';

import { usePoll, type PollOptions } from './usePoll';

/** What a patient's monitor at home has raised. */
export interface RpmAlert {
  /** Empty when it has none. */
  id: string;
  enrollmentId?: string;
  /** Where the server says so; the message may name them too. */
  patientName?: string;
  /** In lower case, as the status is. */
  severity?: string;
  status: string;
  message?: string;
  createdAt?: number;
}

/** The alerts that the server shows this person. Badges and the alerts screen share one reading. */
export function useRpmAlerts(options: Partial<PollOptions> = {}) {
  const scope = useAuthStore(scopeOf);
  return usePoll(async () => readRpmAlerts(await rpmApi.alerts()), {
    interval: POLL_INTERVALS.rpmAlerts,
    ...options,
    share: 'rpmAlerts',
    pollKey: scope,
  });
}

const RANKS = { critical: 0, warning: 1 };
const rankOf = ({ severity }: RpmAlert) => labelOf(RANKS, severity, 2);

/** Those that aren't resolved, the gravest first. */
export const readRpmAlerts = (answer: unknown): RpmAlert[] =>
  rowsOf(listOf(answer, 'data', 'queue', 'items'), readAlert)
    .filter(({ status }) => status !== 'resolved')
    .sort((one, other) => rankOf(one) - rankOf(other));

const readAlert = (alert: Loose): RpmAlert => ({
  id: wordOf(alert.id, alert.alertId),
  enrollmentId: firstStr(alert.enrollmentId),
  patientName: firstStr(alert.patientName),
  severity: firstStr(alert.severity)?.toLowerCase(),
  status: wordOf(alert.status, 'open').toLowerCase(),
  message: firstStr(alert.message),
  createdAt: timeOf(alert.createdAt),
});
