import { useLoad } from '@/core/data/useLoad';
import { formatDate, timeAgo } from '@/core/rules/time';
import { dots, firstStr } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { SimpleLineChart } from '@/ui/charts/SimpleLineChart';
import { Column, Columns } from '@/ui/Columns';
import { ListRow } from '@/ui/lists/ListRow';
import { ListState } from '@/ui/lists/ListState';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { StatChips } from '@/ui/StatChips';
import { StatusBadge } from '@/ui/StatusBadge';
import { useTheme } from '@/ui/theme';
import { useNow } from '@/ui/useNow';

import { loadReadings, type RpmReading, trendOf } from './readings';

/** The recent readings of one patient's monitoring. */
export function RpmDetail() {
  const enrollmentId = firstStr(useRouteParams().id) ?? '';
  const read = useLoad(enrollmentId, () => loadReadings(enrollmentId), { fail: 'Could not load monitoring data' });
  const readings = read.data ?? [];
  // The readings that come back with the screen are the same, and aren't drawn again for themselves.
  const now = useNow(60_000);
  return (
    <Screen scroll title="Patient trend" subtitle="Remote monitoring" back="/(tabs)">
      <ListState
        of={read}
        isEmpty={!readings.length}
        skeletons={2}
        whenStale="replace"
        empty={{
          emoji: '📈',
          title: 'No readings yet',
          description: 'This patient has not submitted readings for this program.',
        }}
      >
        <Columns>
          <Trend readings={readings} />
          <Log readings={readings} now={now} />
        </Columns>
      </ListState>
    </Screen>
  );
}

function Trend({ readings }: { readings: RpmReading[] }) {
  const { color } = useTheme();
  const { values, figures } = trendOf(readings);
  return (
    <Column>
      <Card title="Recent readings">
        <SimpleLineChart data={values.map((value) => ({ label: '', value }))} color={color.secondary} />
      </Card>
      {figures.length > 0 && (
        <Card>
          <StatChips items={figures} />
        </Card>
      )}
    </Column>
  );
}

const Log = ({ readings, now }: { readings: RpmReading[]; now: number }) => (
  <Column>
    <Card title="Log" gap="none">
      {readings
        .slice(-20)
        .reverse()
        .map(({ shown, type, recordedAt, flag }, place, newest) => (
          <ListRow
            key={place}
            title={dots(shown, type)}
            // From a week on, the age is the date.
            subtitle={dots(...new Set([formatDate(recordedAt), timeAgo(recordedAt, now)]))}
            right={!!flag && <StatusBadge label={flag} tone={flag === 'critical' ? 'danger' : 'warning'} />}
            divider={place < newest.length - 1}
          />
        ))}
    </Card>
  </Column>
);
