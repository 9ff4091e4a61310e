import { PatientCard } from '@/components/patient-identity/verification/PatientCard';
import { formatVerificationTierLabel } from '@/core/rules/identity/verification';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';

import { handleCreateHandoff, handleSendToDoctor } from '../handoff/toDoctor';
import { IntakeChat } from '../intake/IntakeChat';
import { MissingFacePhoto } from '../lookup/MissingFacePhoto';
import { ClearStationButton } from '../station/ClearStationButton';
import type { CareStationSession } from '../station/session';
import { useBusy, useStation, useStationState } from '../station/station';

export function KioskIntake({ session }: { session: CareStationSession }) {
  const station = useStation();
  const percent = useStationState(({ progress }) => progress.percent);
  const isSending = useBusy('send');
  const isHandingOff = useBusy('handoff');
  const { patientName, maskedName, isReturningPatient, verificationTier, tierLabel } = session;
  return (
    <>
      <PatientCard
        name={patientName}
        title={isReturningPatient ? `Welcome back, ${maskedName}` : `Checked in: ${maskedName}`}
        caption={formatVerificationTierLabel(verificationTier, tierLabel)}
        photoUrl={session.facePhotoUrl}
      >
        <MissingFacePhoto warning="Live camera face photo missing — capture now to complete Tier 1 verification." />
        <ClearStationButton label="Clear Station" variant="ghost" />
      </PatientCard>
      <Card title={`AI History (Hx) Intake (${percent}% complete)`}>
        <IntakeChat />
      </Card>
      <Card title="Ready to See the Doctor?" gap="md">
        <Button
          label="🖥️ Join Queue & Talk to Doctor on This Station"
          size="lg"
          loading={isSending}
          onPress={() => handleSendToDoctor(station, { toTerminal: true })}
        />
        <Button
          label="📱 Continue on My Own Phone (Get 6-Digit Code)"
          variant="outline"
          loading={isHandingOff}
          onPress={() => handleCreateHandoff(station)}
        />
      </Card>
    </>
  );
}
