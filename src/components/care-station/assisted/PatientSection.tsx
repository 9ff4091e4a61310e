import { PatientCard } from '@/components/patient-identity/verification/PatientCard';
import { formatVerificationTierLabel } from '@/core/rules/identity/verification';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';

import { HandoffBanner } from '../handoff/HandoffBanner';
import { handleCreateHandoff, handleSendToDoctor } from '../handoff/toDoctor';
import { MissingFacePhoto } from '../lookup/MissingFacePhoto';
import { useIsStationDevice } from '../station/identity';
import type { CareStationSession } from '../station/session';
import { useBusy, useStation, useStationState } from '../station/station';
import { TerminalSurface } from '../terminal/TerminalSurface';
import { PatientStatus } from '../walk-ins/PatientStatus';
import { IntakeCard } from './IntakeCard';

export function PatientSection({ session }: { session: CareStationSession }) {
  const isTerminalOpen = useStationState((state) => state.isTerminalOpen);
  return (
    <>
      <ServedPatient session={session} />
      <IntakeCard />
      <WaysToDoctor patientName={session.patientName} />
      <HandoffBanner />
      {isTerminalOpen && <TerminalSurface session={session} />}
    </>
  );
}

function ServedPatient({ session }: { session: CareStationSession }) {
  const { patientId, patientName, isReturningPatient, verificationTier, tierLabel } = session;
  const isStation = useIsStationDevice();
  return (
    <PatientCard
      name={patientName}
      caption={dots(
        isReturningPatient ? 'Returning Patient Verified' : 'Walk-In Account Ready',
        formatVerificationTierLabel(verificationTier, tierLabel),
      )}
      photoUrl={session.facePhotoUrl}
    >
      <PatientStatus {...session} patientId={isStation ? undefined : patientId} />
      <MissingFacePhoto warning="Live camera face photo missing — capture now to enable Tier 1 care & pickup verification." />
    </PatientCard>
  );
}

function WaysToDoctor({ patientName }: { patientName: string }) {
  const station = useStation();
  const isHandingOff = useBusy('handoff');
  const isSending = useBusy('send');
  const isBoundForTerminal = useStationState((state) => state.isBoundForTerminal);
  return (
    <Card title="3. Patient Handoff or Station Consultation" gap="md">
      <Caption text={`Choose how ${patientName} will see the doctor after intake:`} />
      <Button
        label="📱 Phone Handoff (Code / QR Link)"
        variant="outline"
        loading={isHandingOff}
        onPress={() => handleCreateHandoff(station)}
      />
      <Button
        label="🖥️ Open Station Consultation Terminal"
        variant="secondary"
        loading={isSending && isBoundForTerminal}
        onPress={() => handleSendToDoctor(station, { toTerminal: true })}
      />
      <Button
        label="🩺 Send Straight to Doctor Queue"
        loading={isSending && !isBoundForTerminal}
        onPress={() => handleSendToDoctor(station, { toTerminal: false })}
      />
    </Card>
  );
}
