import { FacePhotoButton } from '@/components/patient-identity/capture/FacePhotoButton';
import { Caption } from '@/ui/Caption';

import { useStation } from '../station/station';
import { handleSaveMissingFacePhoto } from './saveFacePhoto';

export function MissingFacePhoto({ warning }: { warning: string }) {
  const station = useStation();
  return (
    <>
      <Caption text={warning} tone="warning" />
      <FacePhotoButton save={(capture) => handleSaveMissingFacePhoto(station, capture)} />
    </>
  );
}
