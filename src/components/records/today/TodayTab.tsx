import { router, type Href } from 'expo-router';

import { openConsult, openPatientChart } from '@/components/queue/links';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useAuthStore } from '@/core/session/authStore';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { RecordState } from '@/ui/lists/RecordState';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { spacing } from '@/ui/tokens';
import { useNow } from '@/ui/useNow';

import { PendingRefillsCard } from '../cards/PendingRefillsCard';
import { RecordCard, RecordCards } from '../cards/RecordLines';
import { useDashboard } from '../useDashboard';
import { loadToday, type TodayAppointment } from './today';

/** A doctor's clinical day on one page. */
export function TodayTab() {
  const firstName = useAuthStore(({ user }) => user?.profile?.firstName);
  const { read, refillCard, sheets } = useDashboard(loadToday, {
    limit: 20,
    fail: "Today's appointments could not be loaded",
  });
  return (
    <Screen
      scroll
      title={`Today, ${firstName || 'Doctor'}`}
      subtitle="Your clinical day"
      headerRight={<HeaderActions />}
    >
      <RecordState of={read} skeletons={2} whenStale="replace">
        {({ isAvailable, refills, active, appointments }) => (
          <Columns>
            <Column>
              <Availability isAvailable={isAvailable} />
              <Shortcuts />
              <PendingRefillsCard requests={refills} {...refillCard} />
            </Column>
            <Column>
              {active.length > 0 && (
                <Section title="Active Walk-In & Unscheduled Consults">
                  <RecordCards lines={active} onOpen={openConsult} />
                </Section>
              )}
              <Appointments appointments={appointments} />
            </Column>
          </Columns>
        )}
      </RecordState>
      {sheets}
    </Screen>
  );
}

/** The tab may stay open over midnight, and then shows the new day's. */
function Appointments({ appointments }: { appointments: TodayAppointment[] }) {
  const today = new Date(useNow(60_000)).toDateString();
  const due = appointments.filter(({ day }) => day === today);
  return (
    <Section title="Appointments today">
      {due.map((appointment, place) => (
        <RecordCard key={place} line={appointment} onPress={() => openAppointment(appointment)} />
      ))}
      {!due.length && (
        <EmptyState title="No appointments today" description="Upcoming bookings will appear here." fill={false} />
      )}
    </Section>
  );
}

function openAppointment({ consultationId, patientId }: TodayAppointment) {
  if (consultationId) openConsult(consultationId);
  else if (patientId) openPatientChart(patientId);
  else router.push('/schedule');
}

function Availability({ isAvailable }: { isAvailable?: boolean }) {
  const isKnown = isAvailable !== undefined;
  const accepting = isAvailable ? 'Accepting consultations' : 'Not accepting consultations';
  return (
    <Card>
      <CardHead title="Availability" caption={isKnown ? accepting : 'Status not reported'}>
        {isKnown && (
          <StatusBadge status={isAvailable ? 'active' : 'inactive'} label={isAvailable ? 'Online' : 'Offline'} />
        )}
      </CardHead>
    </Card>
  );
}

const Shortcuts = () => (
  <Row equal={88}>
    {SHORTCUTS.map(([sign, label, href]) => (
      <Card key={label} gap="xs" padding={spacing.md} onPress={() => router.push(href)}>
        <Text variant="title" center aria-hidden>
          {sign}
        </Text>
        <Text variant="label" center>
          {label}
        </Text>
      </Card>
    ))}
  </Row>
);

const SHORTCUTS: [sign: string, label: string, href: Href][] = [
  ['≣', 'Queue', '/(tabs)/queue'],
  ['📅', 'Schedule', '/(tabs)/schedule'],
  ['🛏', 'Rounds', '/(tabs)/rounds'],
];
