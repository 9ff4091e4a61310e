import { act, waitFor } from '@testing-library/react-native';
import { useEffect, useImperativeHandle } from 'react';

import { camera, type CameraPermission, type PreviewProps } from '@/platform/camera';
import type { Photo } from '@/platform/photo';

/** What the played camera takes, and a test may let a picker give. */
export const PHOTO: Photo = { uri: 'file:///photo.jpg', type: 'image/jpeg', base64: 'UEhPVE8=' };

const original = { ...camera };
afterEach(() => void Object.assign(camera, original));

/** Gives a screen test, which otherwise has none, a camera. Called before the screen opens; asking grants it. */
export function playCamera(permission: CameraPermission = 'granted'): void {
  Object.assign(camera, {
    isAvailable: async () => true,
    permission: async () => permission,
    askPermission: async () => (permission === 'blocked' ? permission : (permission = 'granted')),
    loadPreview: async () => PlayedPreview,
  });
}

/** Holds a code in front of it, once a preview runs. */
export async function showCode(code: string): Promise<void> {
  await waitFor(() => expect(running).toBeDefined());
  await act(async () => void (running?.types?.length && running.onCode?.(code)));
}

let running: PreviewProps | undefined;

function PlayedPreview({ ref, ...props }: PreviewProps) {
  useImperativeHandle(ref, () => ({ takePhoto: async () => PHOTO }));
  useEffect(() => {
    running = props;
    return () => (running = undefined);
  });
  return null;
}
