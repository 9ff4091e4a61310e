import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { HandoffBanner } from '../handoff/HandoffBanner';
import { askForStaff } from '../station/identity';
import { Journey } from '../station/Journey';
import { useStation, useStationState } from '../station/station';
import { TerminalSurface } from '../terminal/TerminalSurface';
import { KioskIntake } from './KioskIntake';
import { WelcomeCard } from './WelcomeCard';

/** What a patient sees who has the station to themselves. */
export function KioskView() {
  const session = useStationState((state) => state.session);
  const stage = useStationState((state) => (state.session ? state.stage : 'welcome'));
  const generation = useStationState((state) => state.generation);
  const isEmergency = useStationState(({ emergencySessionId }) => emergencySessionId !== null);
  return (
    // Each stage and each patient begins at the top. The notice of an emergency stays in sight wherever they have scrolled to.
    <Screen
      key={`${generation} ${stage}`}
      back={false}
      maxWidth={720}
      scroll
      gap="base"
      footer={isEmergency && <Stay />}
    >
      <KioskHeader />
      <Journey />
      {stage === 'welcome' && <WelcomeCard />}
      {session && stage === 'intake' && <KioskIntake session={session} />}
      {session && stage === 'terminal' && <TerminalSurface session={session} />}
      {stage !== 'welcome' && <HandoffBanner />}
    </Screen>
  );
}

function KioskHeader() {
  const station = useStation();
  return (
    <Row top="md" align="start">
      <Text variant="title" aria-hidden>
        🖥️
      </Text>
      <Stack grow>
        <CardHead
          isHeading
          title="Quenmara Care Station Kiosk"
          caption="Self-Service Check-In, Hx Intake & Doctor Consultation Terminal"
        >
          <Button label="Staff Unlock 🔒" variant="outline" size="sm" onPress={() => askForStaff(station)} />
        </CardHead>
      </Stack>
    </Row>
  );
}

const Stay = () => (
  <Card tone="danger" tinted gap="xs" accessibilityRole="alert">
    <Text variant="heading" tone="danger">
      🚨 Please stay where you are.
    </Text>
    <Text>Staff have been alerted and are coming to you now. If you feel worse, tell anyone nearby straight away.</Text>
  </Card>
);
