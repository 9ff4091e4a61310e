import { telehealthQueueApi } from '@/core/api/endpoints/telehealthQueue';
import { fieldsOf } from '@/core/base/readers';
import type { ReadResult } from '@/core/data/useReading';
import { figureOf } from '@/core/rules/answers';
import { plural } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListRow } from '@/ui/lists/ListRow';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { StaleBadge } from '@/ui/StaleBadge';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { coverageAlertText, onDutyMessage, readCoverage, type CoverageStatus } from './pulse';

const NOTIFY = 'Notify On-Duty Doctors';

export function DoctorCoverage({ of: read }: { of: ReadResult<CoverageStatus> }) {
  const coverage = read.data ?? readCoverage(undefined);
  const { isNobodyOnline, waiting, doctors } = coverage;
  const { run, busy } = useAction();
  const notify = () =>
    run('notify', () => telehealthQueueApi.notifyOnDuty({ message: onDutyMessage(coverage) }), {
      ok: (answer) => {
        const notified = figureOf(fieldsOf(answer).notifiedCount);
        return notified === undefined ? 'On-duty doctors notified' : `Notified ${plural(notified, 'on-duty doctor')}`;
      },
      fail: 'Could not notify on-duty doctors',
      refresh: read.refresh,
    });
  const tone = waiting ? 'danger' : 'warning';

  return (
    <Section title="Live Doctor Coverage & Active Sessions">
      {read.stale && <StaleBadge lastUpdatedAt={read.updatedAt} stale />}
      {isNobodyOnline && (
        <Card tinted tone={tone} gap="sm" accessibilityRole="alert">
          <CardHead title="⚠️ NO DOCTOR ONLINE ALERT">
            <StatusBadge label={waiting ? `${waiting} waiting` : '0 online'} tone={tone} />
          </CardHead>
          <Text>{coverageAlertText(coverage)}</Text>
          <SmallButtons buttons={[{ label: NOTIFY, loading: busy(), onPress: notify }]} />
        </Card>
      )}
      <Tiles
        tiles={[
          { label: 'Online & Ready', value: read.data?.online, tone: read.data?.online === 0 ? 'danger' : 'primary' },
          { label: 'In Active Session', value: read.data?.inSession, alarm: 'primary' },
          { label: 'On Shift Now', value: read.data?.onShift, alarm: 'accent' },
          { label: 'Offline On Shift', value: read.data?.offlineOnShift, alarm: 'warning' },
        ]}
      />
      {doctors.length > 0 && (
        <Card>
          <CardHead title={`Live Doctor Roster (${doctors.length})`}>
            {!isNobodyOnline && (
              <SmallButtons buttons={[{ label: NOTIFY, variant: 'ghost', loading: busy(), onPress: notify }]} />
            )}
          </CardHead>
          {doctors.slice(0, 8).map(({ name, caption, badge }, place) => (
            <ListRow key={place} title={name} subtitle={caption} right={<StatusBadge {...badge} />} />
          ))}
        </Card>
      )}
    </Section>
  );
}
