import { router, type Href } from 'expo-router';

import { openConsult } from '@/components/queue/links';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useAuthStore } from '@/core/session/authStore';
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
              <Section title="Appointments today">
                {appointments.map((appointment, place) => (
                  <RecordCard key={place} line={appointment} onPress={() => openAppointment(appointment)} />
                ))}
                {!appointments.length && (
                  <EmptyState
                    title="No appointments today"
                    description="Upcoming bookings will appear here."
                    fill={false}
                  />
                )}
              </Section>
            </Column>
          </Columns>
        )}
      </RecordState>
      {sheets}
    </Screen>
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
          <Text variant="caption" muted>
            {!isKnown ? 'Status not reported' : isAvailable ? 'Accepting consultations' : 'Not accepting consultations'}
          </Text>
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
