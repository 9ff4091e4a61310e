import type { Shutter } from '@/platform/camera';
import { imagePicker } from '@/platform/imagePicker';
import { haptic } from '@/ui/haptic';
import { toast } from '@/ui/toast';

import { resolveCameraDataUrl } from './resolveCameraDataUrl';

export interface LiveFaceCapture {
  uri: string;
  dataUrl: string;
}

const SMALL = { quality: 0.45, base64: true };

/** From the preview where one runs, else with the device's own camera app; never from the gallery. Tells what went wrong. */
export async function takeFacePhoto(preview: Shutter | null): Promise<LiveFaceCapture | undefined> {
  try {
    const photo = (await preview?.takePhoto(SMALL)) ?? (await withSystemCamera());
    if (!photo) return undefined;
    const dataUrl = await resolveCameraDataUrl(photo.base64, photo.uri, photo.type);
    if (!dataUrl) return failed('Could not capture a valid live face image. Please retake.');
    haptic.success();
    return { uri: photo.uri, dataUrl };
  } catch {
    return failed('Could not capture live camera photo.');
  }
}

async function withSystemCamera() {
  if (await imagePicker.mayUseCamera()) return imagePicker.take({ ...SMALL, front: true, square: true });
  toast.error('Camera permission is required to capture a live face photo.');
  return undefined;
}

function failed(words: string): undefined {
  haptic.error();
  toast.error(words);
}
