import { router, type Href } from 'expo-router';

import { openConsult } from '@/components/queue/links';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useAuthStore } from '@/core/session/authStore';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { RecordState } from '@/ui/RecordState';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { PendingRefillsCard } from '../cards/PendingRefillsCard';
import { RecordCard } from '../cards/RecordLines';
import { loadToday, type TodayAppointment } from './today';
import { useDashboard } from './useDashboard';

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
                  {active.map(({ id, ...line }, place) => (
                    <RecordCard key={place} line={line} onPress={id ? () => openConsult(id) : undefined} />
                  ))}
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
  else router.push(patientId ? `/patient/${encodeURIComponent(patientId)}` : '/schedule');
}

function Availability({ isAvailable }: { isAvailable?: boolean }) {
  const isKnown = isAvailable !== undefined;
  return (
    <Card>
      <Row between>
        <Stack gap="xs" grow>
          <Text variant="bodyMedium">Availability</Text>
          <Caption
            text={
              !isKnown ? 'Status not reported' : isAvailable ? 'Accepting consultations' : 'Not accepting consultations'
            }
          />
        </Stack>
        {isKnown && (
          <StatusBadge status={isAvailable ? 'active' : 'inactive'} label={isAvailable ? 'Online' : 'Offline'} />
        )}
      </Row>
    </Card>
  );
}

const Shortcuts = () => (
  <Row equal={88}>
    {SHORTCUTS.map(([sign, label, href]) => (
      <Card key={label} gap="xs" padding={12} accessibilityLabel={label} onPress={() => router.push(href)}>
        <Text variant="title" center>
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
