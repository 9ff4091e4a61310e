import { useRef, useState } from 'react';

import { CameraPreview } from '@/components/shared/CameraPreview';
import { useCamera } from '@/components/shared/useCamera';
import type { Shutter } from '@/platform/camera';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Waiting } from '@/ui/lists/Waiting';
import { Picture } from '@/ui/Picture';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { AllowCamera } from './AllowCamera';
import { takeFacePhoto, type LiveFaceCapture } from './takeFacePhoto';

interface LiveFaceCaptureSheetProps {
  visible: boolean;
  onClose: () => void;
  /** Saves the photo, and tells its own failures. When it is rejected the photo stays for another try. */
  onCaptured: (capture: LiveFaceCapture) => unknown;
  title?: string;
  subtitle?: string;
  /** The photo is being saved. */
  busy?: boolean;
}

export function LiveFaceCaptureSheet(props: LiveFaceCaptureSheetProps) {
  const { visible, onClose, onCaptured, title = 'Capture Live Face Photo', busy = false } = props;
  const { subtitle = 'Use the front camera to capture a live patient face photo. Gallery uploads are disabled.' } =
    props;
  const [photo, setPhoto] = useState<LiveFaceCapture>();
  const action = useAction({ exclusive: true });
  const isSaving = busy || action.busy('save');
  const isLocked = isSaving || action.busy('take');

  const discard = () => setPhoto(undefined);
  const take = (preview: Shutter | null) => {
    if (!busy) void action.run('take', () => takeFacePhoto(preview), { then: setPhoto });
  };
  const save = (held: LiveFaceCapture) =>
    action.run('save', async () => onCaptured(held), { word: () => null, then: discard });
  const close = () => {
    discard();
    onClose();
  };

  return (
    <Sheet visible={visible} onClose={close} title={title} locked={isLocked}>
      <Stack>
        <Caption text={subtitle} />
        {photo ? (
          <>
            <Row center>
              <Picture uri={photo.uri} label="The patient's face" shape="round" height={180} tone="success" />
            </Row>
            <Row equal={200}>
              <Button label="Retake" variant="outline" disabled={isSaving} onPress={discard} />
              <Button label="Save Live Face Photo" loading={isSaving} onPress={() => void save(photo)} />
            </Row>
          </>
        ) : (
          <FrontCamera isTaking={action.busy('take')} onTake={take} />
        )}
      </Stack>
    </Sheet>
  );
}

function FrontCamera({ isTaking, onTake }: { isTaking: boolean; onTake: (preview: Shutter | null) => void }) {
  const camera = useCamera();
  const preview = useRef<Shutter>(null);
  const take = () => onTake(preview.current);
  if (camera.state === 'checking') return <Waiting size="small" text="Checking camera…" />;
  return camera.state === 'granted' ? (
    <>
      <CameraPreview ref={preview} facing="front" />
      <Button label="📷 Capture Live Face Photo" size="lg" loading={isTaking} onPress={take} />
    </>
  ) : (
    <>
      <Text variant="caption">{"Camera access is needed to verify the patient's face live."}</Text>
      <AllowCamera camera={camera} />
      <Button label="Open System Camera" variant="outline" loading={isTaking} onPress={take} />
    </>
  );
}
