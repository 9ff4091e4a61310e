import { FacePhotoButton } from '@/components/patient-identity/capture/FacePhotoButton';
import { Caption } from '@/ui/Caption';

import { useStation, useStationState } from '../station/station';
import { handleSaveMissingFacePhoto } from './saveFacePhoto';

export function MissingFacePhoto({ warning }: { warning: string }) {
  const station = useStation();
  // Whoever was opened elsewhere may have one, and without an account there is nothing to save it to.
  const isMissing = useStationState(({ session }) => !!session?.patientId && !session.hasFacePhoto);
  if (!isMissing) return null;
  return (
    <>
      <Caption text={warning} tone="warning" />
      <FacePhotoButton save={(capture) => handleSaveMissingFacePhoto(station, capture)} />
    </>
  );
}
