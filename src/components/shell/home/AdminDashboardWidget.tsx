import { router } from 'expo-router';
import { useState } from 'react';

import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { getErrorMessage, isAmbiguousApiFailure } from '@/core/api/errors';
import { POLL_INTERVALS } from '@/core/api/settings';
import { fieldsOf, text } from '@/core/base/readers';
import { usePoll, type PollResult } from '@/core/data/usePoll';
import type { ReadResult } from '@/core/data/useReading';
import { countOf, rowsOf } from '@/core/rules/answers';
import { naira } from '@/core/rules/money';
import { finiteNumber } from '@/core/rules/numbers';
import { labelOf, plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ListRow } from '@/ui/lists/ListRow';
import { Waiting } from '@/ui/lists/Waiting';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { isPlatformAdminUser } from '../facility-choice/financeCaps';

/** How the whole platform does, for its administrators. What could not be read is never shown as zero. */
export function AdminDashboardWidget() {
  const queue = usePoll(readQueue, { interval: POLL_INTERVALS.notifications });
  const analytics = usePoll(readAnalytics, { interval: 2 * POLL_INTERVALS.notifications });
  const mayClear = useAuthStore(({ user }) => isPlatformAdminUser(user));
  const { consultations = null, revenue = null } = analytics.data ?? {};
  const waiting = queue.data?.filter(({ status }) => status === 'waiting').length;
  const period = captionOf(analytics, '30 Days');
  return (
    <>
      <Tiles
        tiles={[
          {
            label: 'Total Queue',
            value: queue.data?.length,
            hint: captionOf(queue, `${waiting} waiting`),
            tone: waiting ? 'danger' : 'success',
          },
          { label: 'Services Rendered', value: consultations, hint: period },
          { label: 'Revenue', value: revenue === null ? null : naira(revenue), hint: period },
        ]}
      />
      {analytics.error && !analytics.data && (
        <Notice
          tone="warning"
          text="Platform metrics unavailable"
          note="Revenue and service counts were not replaced with zeros."
          button={{ label: 'Retry metrics', onPress: analytics.refresh }}
        />
      )}
      <Card>
        <Row between>
          <Text variant="label" role="heading" aria-level={2} grow>
            Live Backlog
          </Text>
          <Button label="Manage" variant="ghost" size="sm" fullWidth={false} onPress={openQueue} />
        </Row>
        <Backlog queue={queue} />
      </Card>
      {mayClear && (
        <Card title="Admin Actions" gap="md">
          <ClearBacklogs isEmpty={!queue.data?.length} refresh={queue.refresh} />
        </Card>
      )}
    </>
  );
}

interface QueueEntry {
  id?: string;
  name: string;
  status?: string;
  minutes: number | null;
  triage?: string;
  /** How the wait stands against what was promised. */
  tone: 'danger' | 'warning' | 'success';
}

const TONES: Record<string, QueueEntry['tone']> = { breached: 'danger', at_risk: 'warning' };

const readQueue = async (): Promise<QueueEntry[]> =>
  rowsOf(
    fieldsOf(await adminApi.slaDashboard()).queue,
    ({ queueId, patientName, status, waitedMinutes, triageBand, sla }) => ({
      id: text(queueId),
      name: text(patientName) ?? 'Unknown Patient',
      status: text(status),
      minutes: finiteNumber(waitedMinutes),
      triage: text(triageBand),
      tone: labelOf(TONES, fieldsOf(sla).state, 'success'),
    }),
  );

async function readAnalytics() {
  const { totalConsultations, totalRevenue } = fieldsOf(await adminApi.platformAnalytics());
  return { consultations: finiteNumber(totalConsultations), revenue: finiteNumber(totalRevenue) };
}

const openQueue = () => router.push('/(tabs)/queue');

const captionOf = ({ data, loading }: ReadResult<unknown>, known: string) =>
  data !== undefined ? known : loading ? 'Loading…' : 'Unavailable';

/** The first of those who wait, as the server orders them. */
function Backlog({ queue }: { queue: PollResult<QueueEntry[]> }) {
  if (queue.loading) return <Waiting size="small" text="Loading live backlog…" />;
  if (!queue.data) {
    return (
      <Notice
        tone="warning"
        text="Backlog unavailable"
        note="The queue was not treated as empty."
        button={{ label: 'Retry', onPress: queue.refresh }}
      />
    );
  }
  if (!queue.data.length) return <Text muted>The queue is currently empty.</Text>;
  const shown = queue.data.slice(0, 3);
  return shown.map(({ id, name, status, minutes, triage, tone }, place) => (
    <ListRow
      key={id ?? place}
      title={name}
      subtitle={[status && `Status: ${status}`, minutes !== null && `Wait: ${minutes}m`].filter(Boolean).join(' • ')}
      right={triage && <StatusBadge label={triage} tone={tone} />}
      divider={place < shown.length - 1}
      onPress={openQueue}
    />
  ));
}

function ClearBacklogs({ isEmpty, refresh }: { isEmpty: boolean; refresh: () => Promise<void> }) {
  const [isAsking, setAsking] = useState(false);
  const { run, busy } = useAction();
  const close = () => setAsking(false);
  const clear = () => {
    close();
    void run('clear', () => adminApi.clearQueue({ scope: 'platform' }), {
      ok: (answer) =>
        `Queue cleared. ${plural(countOf(fieldsOf(answer).cleared), 'patient')} were removed from the queue.`,
      word: (failure) =>
        isAmbiguousApiFailure(failure)
          ? getErrorMessage(failure)
          : `Could not clear the queue. ${getErrorMessage(failure, 'The queue was not changed.')}`,
      refresh,
    });
  };
  return (
    <>
      <Button
        label={busy() ? 'Clearing...' : 'Clear Backlogs'}
        variant="outline"
        disabled={busy() || isEmpty}
        onPress={() => setAsking(true)}
      />
      <ConfirmSheet
        visible={isAsking}
        title="Clear the ENTIRE platform queue?"
        text="This cancels every waiting and assigned patient across ALL facilities, not just one. This cannot be undone."
        verb="Clear all facilities"
        danger
        onConfirm={clear}
        onClose={close}
      />
    </>
  );
}
