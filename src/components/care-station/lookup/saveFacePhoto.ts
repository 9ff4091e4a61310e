import type { LiveFaceCapture } from '@/components/patient-identity/capture/takeFacePhoto';
import { standingWithPhoto } from '@/components/patient-identity/verification/lookup';
import { walkInRoutes } from '@/core/api/endpoints/intakeRoutes';
import { stepInClient } from '@/core/api/stationClient';
import { haptic } from '@/ui/haptic';
import { toast } from '@/ui/toast';

import { intakeCalls, isStationDevice, requireStepIn } from '../station/identity';
import type { Station } from '../station/station';

const byStaff = walkInRoutes(stepInClient, 'live_camera_staff');

/** Gives whether it was saved; 'later' when somebody has to step in first, or there is no account yet. */
export async function handleSaveMissingFacePhoto(
  station: Station,
  capture: LiveFaceCapture,
): Promise<boolean | 'later'> {
  const { session, mode } = station.get();
  if (!session?.patientId) {
    haptic.error();
    toast.error('Link or create a patient account before saving a live face photo to their record.');
    return 'later';
  }
  const { patientId, lookupVerificationToken } = session;
  // Whose face it is, a station knows only of a patient who has proved the account theirs.
  const needsStaff = isStationDevice() && !lookupVerificationToken;
  if (needsStaff && !requireStepIn(station, () => handleSaveMissingFacePhoto(station, capture))) return 'later';

  const facePhotoSource = needsStaff || mode === 'assisted' ? 'live_camera_staff' : 'live_camera_kiosk';
  const photo = { facePhotoDataUrl: capture.dataUrl, facePhotoSource, lookupVerificationToken };
  return station.act('photo', () => (needsStaff ? byStaff : intakeCalls()).capturePatientFacePhoto(patientId, photo), {
    ok: 'Live face photo captured and saved.',
    fail: 'Could not upload live face photo',
    buzz: 'both',
    then: (answer) =>
      station.set(({ session: now }) => ({
        session: now && { ...now, ...standingWithPhoto(now, answer, capture.uri) },
      })),
  });
}
