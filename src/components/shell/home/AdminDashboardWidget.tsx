import { router } from 'expo-router';
import { useState } from 'react';
import { ActivityIndicator, useWindowDimensions, View } from 'react-native';

import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { getErrorMessage } from '@/core/api/errors';
import { POLL_INTERVALS } from '@/core/api/settings';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { usePoll, type PollResult } from '@/core/data/usePoll';
import type { ReadResult } from '@/core/data/useReading';
import { naira } from '@/core/rules/money';
import { finiteNumber } from '@/core/rules/numbers';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ListRow } from '@/ui/ListRow';
import { Sheet } from '@/ui/Sheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useAction } from '@/ui/useAction';

/** How the whole platform does, for its administrators. What could not be read is never shown as zero. */
export function AdminDashboardWidget() {
  const { color, ink } = useTheme();
  const queue = usePoll(readQueue, { interval: POLL_INTERVALS.notifications });
  const analytics = usePoll(readAnalytics, { interval: 2 * POLL_INTERVALS.notifications });
  const { consultations = null, revenue = null } = analytics.data ?? {};
  const waiting = queue.data?.filter(({ status }) => status === 'waiting').length;
  const hasNoMetrics = analytics.error !== null && !analytics.data;
  return (
    <>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 10 }}>
        <Figure
          label="Total Queue"
          value={queue.data?.length}
          caption={captionOf(queue, `${waiting} waiting`)}
          ink={waiting ? ink.danger : ink.success}
        />
        <Figure
          label="Services Rendered"
          value={consultations}
          caption={captionOf(analytics, '30 Days')}
          ink={color.primary}
        />
        <Figure
          label="Revenue"
          value={revenue === null ? null : naira(revenue)}
          caption={captionOf(analytics, '30 Days')}
          ink={color.primary}
        />
      </View>
      {hasNoMetrics && (
        <Card elevation="none" style={{ backgroundColor: color.warningSoft, borderColor: color.warning, gap: 8 }}>
          <Text variant="bodyMedium">Platform metrics unavailable</Text>
          <Text variant="caption" muted>
            Revenue and service counts were not replaced with zeros.
          </Text>
          <Retry label="Retry metrics" poll={analytics} />
        </Card>
      )}
      <Card>
        <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
          <Text variant="label" role="heading">
            Live Backlog
          </Text>
          <Button label="Manage" variant="ghost" size="sm" fullWidth={false} onPress={openQueue} />
        </View>
        <Backlog queue={queue} />
      </Card>
      <Card style={{ gap: 12 }}>
        <Text variant="label" role="heading">
          Admin Actions
        </Text>
        <ClearBacklogs isEmpty={!queue.data?.length} />
      </Card>
    </>
  );
}

interface Waiting {
  id?: string;
  name: string;
  status?: string;
  minutes: unknown;
  triage?: string;
  /** How the wait stands against what was promised. */
  tone: 'danger' | 'warning' | 'success';
}

const TONES: Record<string, Waiting['tone']> = { breached: 'danger', at_risk: 'warning' };

const readQueue = async (): Promise<Waiting[]> =>
  listOf(fieldsOf(await adminApi.slaDashboard()).queue)
    .map(fieldsOf)
    .map(({ queueId, patientName, status, waitedMinutes, triageBand, sla }) => ({
      id: text(queueId),
      name: text(patientName) ?? 'Unknown Patient',
      status: text(status),
      minutes: waitedMinutes,
      triage: text(triageBand),
      tone: TONES[String(fieldsOf(sla).state)] ?? 'success',
    }));

async function readAnalytics() {
  const { totalConsultations, totalRevenue } = fieldsOf(await adminApi.platformAnalytics());
  return { consultations: finiteNumber(totalConsultations), revenue: finiteNumber(totalRevenue) };
}

const openQueue = () => router.push('/(tabs)/queue');

const captionOf = ({ data, loading }: ReadResult<unknown>, known: string) =>
  data !== undefined ? known : loading ? 'Loading…' : 'Unavailable';

interface FigureProps {
  label: string;
  value: string | number | null | undefined;
  caption: string;
  ink: string;
}

function Figure({ label, value, caption, ink }: FigureProps) {
  const { width } = useWindowDimensions();
  const shown = String(value ?? '—');
  return (
    <Card padding={12} style={{ flexGrow: 1, flexBasis: 100, minWidth: 100 }}>
      <Text variant="caption" muted>
        {label}
      </Text>
      {/* A long amount gets smaller: half of one reads like another. */}
      <Text
        variant="title"
        numberOfLines={1}
        adjustsFontSizeToFit
        style={{ fontSize: Math.min(24, width / 3 / shown.length) }}
      >
        {shown}
      </Text>
      <Text variant="caption" muted color={value == null ? undefined : ink}>
        {caption}
      </Text>
    </Card>
  );
}

const Retry = ({ label, poll }: { label: string; poll: ReadResult<unknown> }) => (
  <Button
    label={label}
    variant="outline"
    size="sm"
    onPress={() => void poll.refresh()}
    style={{ alignSelf: 'flex-start' }}
  />
);

/** The first of those who wait, as the server orders them. */
function Backlog({ queue }: { queue: PollResult<Waiting[]> }) {
  if (queue.loading) {
    return (
      <View style={{ flexDirection: 'row', gap: 10, paddingVertical: 12 }}>
        <ActivityIndicator />
        <Text muted>Loading live backlog…</Text>
      </View>
    );
  }
  if (!queue.data) {
    return (
      <View style={{ gap: 8 }}>
        <Text variant="bodyMedium">Backlog unavailable</Text>
        <Text variant="caption" muted>
          The queue was not treated as empty.
        </Text>
        <Retry label="Retry" poll={queue} />
      </View>
    );
  }
  if (!queue.data.length) return <Text muted>The queue is currently empty.</Text>;
  const shown = queue.data.slice(0, 3);
  return shown.map(({ id, name, status, minutes, triage, tone }, place) => (
    <ListRow
      key={id ?? place}
      title={name}
      subtitle={`Status: ${status} • Wait: ${minutes}m`}
      right={<StatusBadge label={triage} tone={tone} />}
      divider={place < shown.length - 1}
      onPress={openQueue}
    />
  ));
}

function ClearBacklogs({ isEmpty }: { isEmpty: boolean }) {
  const [isAsking, setAsking] = useState(false);
  const { run, busy } = useAction();
  const close = () => setAsking(false);
  const clear = () => {
    close();
    void run('clear', () => adminApi.clearQueue({ scope: 'platform' }), {
      ok: (answer) => `Queue cleared. ${saidOf(fieldsOf(answer).cleared)}`,
      word: (failure) => `Could not clear the queue. ${getErrorMessage(failure, 'The queue was not changed.')}`,
      tellLate: true,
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
      <Sheet visible={isAsking} onClose={close} title="Clear the ENTIRE platform queue?">
        <View style={{ gap: 12 }}>
          <Text muted>
            This cancels every waiting and assigned patient across ALL facilities, not just one. This cannot be undone.
          </Text>
          <Button label="Clear all facilities" variant="danger" onPress={clear} />
          <Button label="Cancel" variant="ghost" onPress={close} />
        </View>
      </Sheet>
    </>
  );
}

const saidOf = (cleared: unknown) => `${cleared ?? 0} patient${cleared === 1 ? '' : 's'} were removed from the queue.`;
