import { useState } from 'react';

import { Button } from '@/ui/Button';

import { LiveFaceCaptureSheet } from './LiveFaceCaptureSheet';
import type { LiveFaceCapture } from './takeFacePhoto';

interface FacePhotoButtonProps {
  /** Tells its own outcome, and gives whether it was saved; 'later' when something else has to be done before. */
  save: (capture: LiveFaceCapture) => Promise<boolean | 'later'>;
}

/** For a record without a face photo. It stands under its patient's `key`, and so does a photo not yet saved. */
export function FacePhotoButton({ save }: FacePhotoButtonProps) {
  const [isOpen, setOpen] = useState(false);
  const keepUnsaved = async (capture: LiveFaceCapture) => {
    const isSaved = await save(capture);
    if (isSaved) setOpen(false);
    if (isSaved !== true) throw new Error('Not saved');
  };
  return (
    <>
      <Button label="📷 Capture Live Face Photo" variant="outline" size="sm" onPress={() => setOpen(true)} />
      <LiveFaceCaptureSheet visible={isOpen} onClose={() => setOpen(false)} onCaptured={keepUnsaved} />
    </>
  );
}
