import { FacePhotoButton } from '@/components/patient-identity/capture/FacePhotoButton';
import { Text } from '@/ui/Text';

import { useStation } from '../station/station';
import { handleSaveMissingFacePhoto } from './saveFacePhoto';

export function MissingFacePhoto({ warning }: { warning: string }) {
  const station = useStation();
  return (
    <>
      <Text variant="caption" tone="warning">
        {warning}
      </Text>
      <FacePhotoButton save={(capture) => handleSaveMissingFacePhoto(station, capture)} />
    </>
  );
}
