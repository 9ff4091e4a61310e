/*
 * Shows an opened patient's standing and offers the steps that raise it. The patient is held by
 * the parent: a saved face photo sends back an updated copy and keeps the patient open, while a
 * confirmed physical ID closes it.
 */
import { aiIntakeApi } from '@/core/api/endpoints/intake';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { StatusBadge } from '@/ui/StatusBadge';

import { FacePhotoButton } from '../capture/FacePhotoButton';
import type { LiveFaceCapture } from '../capture/takeFacePhoto';
import { standingWithPhoto, type LookedUpPatient } from './lookup';
import { PatientCard } from './PatientCard';
import { PhysicalIdCard } from './PhysicalIdCard';
import { TierBadge } from './TierBadge';

interface VerifiedPatientProps {
  patient: LookedUpPatient;
  onChange: (patient: LookedUpPatient) => void;
  /**
   * Called both by "Change" and after a confirmed ID.
   */
  onDone: () => void;
}

/** How far the patient's identity is established, and what can be added to it at the counter. */
export function VerifiedPatient({ patient, onChange, onDone }: VerifiedPatientProps) {
  const { run } = useAction();
  // The data URL goes to the server, and the local address is kept to show the photo.
  const savePhoto = ({ uri, dataUrl }: LiveFaceCapture) => {
    const photo = { facePhotoDataUrl: dataUrl, facePhotoSource: 'live_camera_staff' };
    return run('photo', () => aiIntakeApi.capturePatientFacePhoto(patient.userId, photo), {
      ok: 'Live face photo saved for patient.',
      fail: 'Could not save live face photo',
      // The patient is spread first, since standingWithPhoto gives only the standing and the id,
      // name and email must survive. It sets hasFacePhoto, so the capture button disappears.
      then: (answer) => onChange({ ...patient, ...standingWithPhoto(patient, answer, uri) }),
    });
  };
  return (
    <>
      <PatientCard
        name={patient.name || 'Patient'}
        caption={patient.email}
        photoUrl={patient.facePhotoUrl}
        leave={{ label: 'Change', onPress: onDone }}
      >
        <Row wrap>
          <TierBadge tier={patient.verificationTier} label={patient.tierLabel} />
          {patient.hasFacePhoto ? (
            <StatusBadge label="Face Photo Verified" tone="success" />
          ) : (
            <StatusBadge label="Face Photo Missing" tone="warning" />
          )}
        </Row>
        {!patient.hasFacePhoto && <FacePhotoButton save={savePhoto} />}
      </PatientCard>
      <PhysicalIdCard patient={patient} onVerified={onDone} />
    </>
  );
}
