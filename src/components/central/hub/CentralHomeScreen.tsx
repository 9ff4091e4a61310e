import { router } from 'expo-router';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { usePoll } from '@/core/data/usePoll';
import { formatWaitMinutes } from '@/core/rules/central/careDesk';
import { titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Facts } from '@/ui/Facts';
import { RecordState } from '@/ui/lists/RecordState';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { type CentralOverview, type CentralStaffMember, loadCentralOverview, loadCentralStaff } from './hub';

const openQueue = () => router.push('/(tabs)/central-queue');
const openCareDesk = () => router.push('/(tabs)/care-desk');

/** The hub's workload at a glance, and who is there to do it. */
export function CentralHomeScreen() {
  const overview = usePoll(loadCentralOverview, { interval: 30_000 });
  // As often as the figures, which would else contradict it about who is on duty.
  const staff = usePoll(loadCentralStaff, { interval: 30_000 });
  const hub = overview.data;
  return (
    <Screen
      scroll
      refreshing={overview.isRefreshing || staff.isRefreshing}
      onRefresh={() => Promise.all([overview.refresh(), staff.refresh()])}
    >
      <WorkHeader
        context={hub?.siteName || 'Quenmara Central'}
        live={!!hub && !overview.stale}
        liveLabel="live"
        stats={{ Waiting: hub?.waiting, 'Doctors on duty': hub?.onDutyDoctors }}
      />
      <RecordState of={overview} skeletons={3} whenRefused="banner">
        {(loaded) => (
          <Columns>
            <Workload hub={loaded} />
            <Team hub={loaded} staff={staff.data ?? []} />
          </Columns>
        )}
      </RecordState>
    </Screen>
  );
}

const Workload = ({ hub }: { hub: CentralOverview }) => (
  <Column>
    {hub.onDutyDoctors === 0 && hub.waiting > 0 && (
      <Notice
        tone="danger"
        text="Patients are waiting and no Central doctor is on duty"
        note={`${hub.waiting} waiting, the longest for ${formatWaitMinutes(hub.oldestWait)}. Ask a Central doctor to go on duty.`}
      />
    )}
    <Section title="Queue">
      <Tiles
        tiles={[
          { label: 'Waiting', value: hub.waiting, tone: 'primary', alarm: 'warning', onPress: openQueue },
          {
            label: 'Longest wait',
            value: formatWaitMinutes(hub.oldestWait),
            tone: (hub.oldestWait ?? 0) >= 30 ? 'danger' : 'neutral',
          },
          { label: 'With a doctor', value: hub.withDoctor, tone: 'secondary' },
          { label: 'Unclaimed consults', value: hub.unclaimed, alarm: 'warning' },
        ]}
      />
    </Section>
    <Section title="Needs attention">
      <Tiles
        tiles={[
          { label: 'Stuck consults', value: hub.stuck, alarm: 'danger' },
          { label: 'Open emergencies', value: hub.emergencies, alarm: 'danger' },
          { label: 'Prescriptions to review', value: hub.prescriptions, alarm: 'warning' },
          { label: 'Care desk tickets', value: hub.tickets, alarm: 'warning', onPress: openCareDesk },
        ]}
      />
    </Section>
    <Stack>
      <Button label="Open Central queue" onPress={openQueue} />
      <Button label="Open care desk" variant="outline" onPress={openCareDesk} />
    </Stack>
  </Column>
);

const Team = ({ hub, staff }: { hub: CentralOverview; staff: CentralStaffMember[] }) => (
  <Column>
    <Section title="Team">
      <Card>
        <Facts
          facts={[
            ['Doctors', `${hub.onDutyDoctors ?? '—'} on duty of ${hub.doctors}`],
            ['Pharmacists', hub.pharmacists],
            ['Care desk', hub.careDeskStaff],
          ]}
        />
      </Card>
      {[...new Set(staff.map(({ role }) => role))].map((role) => (
        <Card key={role} title={role === 'customer_service' ? 'Care desk' : titleCase(role)}>
          {staff
            .filter((member) => member.role === role)
            .map(({ id, name, status, onDuty }) => (
              <Row key={id} wrap>
                <Text grow>{name || 'Staff'}</Text>
                {!!status && status !== 'active' && <StatusBadge status={status} />}
                <StatusBadge label={onDuty ? 'On duty' : 'Off duty'} tone={onDuty ? 'success' : 'neutral'} />
              </Row>
            ))}
        </Card>
      ))}
    </Section>
  </Column>
);
