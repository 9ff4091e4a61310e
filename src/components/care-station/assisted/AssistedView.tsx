import { router } from 'expo-router';

import { intakeEmergencyStepInApi } from '@/core/api/endpoints/careStations';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { goBackOr } from '@/ui/screens/goBackOr';
import { Screen } from '@/ui/screens/Screen';
import { useBackButton } from '@/ui/screens/useBackButton';
import { toast } from '@/ui/toast';

import { EmergencyActionCard } from '../emergency/EmergencyActionCard';
import { CareStationsAdmin } from '../enrolment/CareStationsAdmin';
import { canManageCareStations } from '../enrolment/stations';
import { unsavedOf } from '../intake/stationPatient';
import { useIsStationDevice } from '../station/identity';
import { Journey } from '../station/Journey';
import { mayLeave } from '../station/mayLeave';
import { useStation, useStationState } from '../station/station';
import { StepInBar } from '../step-in/StepInBar';
import { ClaimCard } from './ClaimCard';
import { KioskLaunchCard } from './KioskLaunchCard';
import { LookupCard } from './LookupCard';
import { PatientSection } from './PatientSection';
import { StationCard } from './StationCard';

/** What a member of staff sees who drives the station for a patient. */
export function AssistedView({ hasStationPin }: { hasStationPin: boolean }) {
  const isStation = useIsStationDevice();
  const isAdmin = useAuthStore(({ user }) => canManageCareStations(user?.role));
  const session = useStationState((state) => state.session);
  const generation = useStationState((state) => state.generation);
  const askToLeave = useAskToLeave(isStation);
  return (
    <Screen
      title="Care Station & Outpost"
      subtitle="Assisted Intake, Phone Handoff & Shared Kiosk Terminal"
      back={false}
      headerLeft={!isStation && <BackNav onPress={askToLeave} />}
      scroll
      gap="lg"
    >
      <StepInBar />
      <Columns>
        <Column>
          <Journey />
          <Emergencies isStation={isStation} />
          {!isStation && isAdmin && <CareStationsAdmin />}
          {isStation ? <StationCard /> : <KioskLaunchCard hasStationPin={hasStationPin} />}
          <CounterScannerCard />
        </Column>
        <Column>
          <LookupCard />
          {session && <PatientSection key={generation} session={session} />}
          {!isStation && <ClaimCard />}
        </Column>
      </Columns>
    </Screen>
  );
}

/** One slip of the thumb leads back, and what was typed for the patient ends with the screen. Nothing while all is saved. */
function useAskToLeave(isStation: boolean): (() => void) | undefined {
  const station = useStation();
  const isUnsaved = useStationState((state) => !isStation && unsavedOf(state).length > 0);
  const leave = async () => {
    if (await mayLeave(station, 'leave')) goBackOr('/(tabs)');
  };
  const ask = isUnsaved ? () => void leave() : undefined;
  useBackButton(ask);
  return ask;
}

function Emergencies({ isStation }: { isStation: boolean }) {
  const { set } = useStation();
  const reported = useStationState(({ emergencies }) => emergencies);
  const take = (sessionId: string) =>
    set(({ emergencies }) => ({
      emergencies: emergencies.map((one) => (one.sessionId === sessionId ? { ...one, isTaken: true } : one)),
    }));
  const dismiss = (sessionId: string) =>
    set(({ emergencies, emergencySessionId }) => ({
      emergencies: emergencies.filter((one) => one.sessionId !== sessionId),
      emergencySessionId: emergencySessionId === sessionId ? null : emergencySessionId,
    }));
  return reported.map(({ sessionId }) => (
    <EmergencyActionCard
      key={sessionId}
      sessionId={sessionId}
      api={isStation ? intakeEmergencyStepInApi : undefined}
      onTaken={() => take(sessionId)}
      onDismiss={() => dismiss(sessionId)}
    />
  ));
}

const CounterScannerCard = () => (
  <Card title="💊 Counter Medicine & Test Scanner" gap="md">
    <Caption text="Point your camera at any medicine box (e.g. Ciprotab 500 or Coartem) to check if it is cleared for OTC sale or requires a doctor's prescription." />
    <Button label="📷 Scan Now" variant="outline" size="sm" onPress={openScanner} />
  </Card>
);

/** The scanner needs an account: without one the guard would open a new station, and the patient's work would be gone. */
function openScanner(): void {
  if (useAuthStore.getState().status === 'authenticated') router.push('/(tabs)/scan');
  else toast.error('Sign in with a staff account to use the scanner.');
}
