import { useState } from 'react';

import { Button } from '@/ui/Button';

import { LiveFaceCaptureSheet } from './LiveFaceCaptureSheet';
import type { LiveFaceCapture } from './takeFacePhoto';

interface FacePhotoButtonProps {
  /** Tells its own outcome, and gives whether the sheet is done with. */
  save: (capture: LiveFaceCapture) => Promise<boolean>;
}

/** For a record without a face photo. It stands under its patient's `key`, and so does a photo not yet saved. */
export function FacePhotoButton({ save }: FacePhotoButtonProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button label="📷 Capture Live Face Photo" variant="outline" size="sm" onPress={() => setOpen(true)} />
      <LiveFaceCaptureSheet
        visible={isOpen}
        onClose={() => setOpen(false)}
        onCaptured={async (capture) => (await save(capture)) && setOpen(false)}
      />
    </>
  );
}
